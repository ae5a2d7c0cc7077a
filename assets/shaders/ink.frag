in vec3 tint;
uniform vec4 tone;
out vec4 result;

void main() { result = vec4(sqrt(tint * tone.rgb), 1.0); }
