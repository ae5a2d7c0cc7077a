in vec4 facing;
uniform vec4 tone;
out vec4 result;
void main() { result = vec4(0.0, 0.0, 0.0, facing.w * tone.a); }
