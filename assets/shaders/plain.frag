in vec3 paint;
uniform vec4 tone;
#ifdef GROUND
in vec2 place;
uniform float grain;
uniform sampler2D sheet;
#endif
out vec4 result;

void main() {
    result = vec4(paint, tone.a);
#ifdef GROUND
    result.rgb *= 1.0 + (texture(sheet, place * 0.1).r - 0.5) * grain;
#endif
}
