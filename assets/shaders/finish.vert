in vec4 vertex;
out vec2 place;
void main() {
    gl_Position = vec4(vertex.xy, 0.0, 1.0);
    place = vertex.xy * vec2(0.5, -0.5) + 0.5; // rendered pictures stand on their heads
}
