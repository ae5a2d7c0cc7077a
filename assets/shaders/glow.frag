in vec4 facing;
in vec3 tint;
uniform vec4 tone;
out vec4 result;

// Faint light adds to what is behind it, strong light covers it.
void main() {
    float glow = facing.w * tone.a;
    result = vec4(sqrt(tint * tone.rgb) * glow, clamp(glow * 1.7 - 0.8, 0.0, 0.8));
}
