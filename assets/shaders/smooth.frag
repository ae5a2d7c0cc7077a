// Takes the stairs off the 3D picture's edges: each pixel is mixed with two others that lie along its edge.
// For processors that draw: these read the nearest pixel several times as fast as a mix of four, and run both sides of
// an "if" anyway.
uniform sampler2D sheet;
out vec4 result;

float LightAt(vec2 at) { return dot(texture(sheet, at).rgb, vec3(0.3, 0.59, 0.11)); }

void main() {
    vec2 pixel = 1.0 / vec2(textureSize(sheet, 0)), place = gl_FragCoord.xy * pixel;
    float a = LightAt(place - pixel), b = LightAt(place + vec2(pixel.x, -pixel.y)),
          c = LightAt(place + vec2(-pixel.x, pixel.y)), d = LightAt(place + pixel);
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    // The nearer an edge is to level or upright, the longer are its stairs. Two pixels away is often something else: it
    // would leave dots around riders and on their faces.
    along /= min(abs(along.x), abs(along.y)) + (a + b + c + d) * 0.03 + 0.01;
    along = clamp(along, -1.0, 1.0) * pixel;
    vec3 beside = texture(sheet, place - along).rgb + texture(sheet, place + along).rgb;
    result = vec4(texture(sheet, place).rgb * 0.5 + beside * 0.25, 1.0);
}
