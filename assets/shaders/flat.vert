// Pictures, particles, trails and the interface: no light, only what is painted.
in vec4 vertex;
in vec4 colour;
in vec2 uv0;
uniform mat4 worldViewProj;
out vec4 paint;
out vec2 place;
void main() {
    gl_Position = worldViewProj * vertex;
    paint = colour;
    place = uv0;
}
