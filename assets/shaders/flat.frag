in vec4 paint;
in vec2 place;
uniform sampler2D sheet;
out vec4 result;
void main() {
    result = paint * texture(sheet, place);
#ifdef LIGHT
    result.rgb *= result.a; // adds to what is behind it
#endif
}
