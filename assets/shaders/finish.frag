// The finished 3D picture on its way to the window.
in vec2 place;
uniform sampler2D sheet;
uniform float rush; // 0..1: how fast the camera flies ahead
out vec4 result;

#ifdef POLISH
// Another beginning for each pixel, or few samples show as copies of what they blur.
float Scatter() { return fract(52.983 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))); }

vec3 GlowAt(vec2 at, float scatter) {
    vec3 sum = vec3(0.0);
    float spun = scatter * 2.4;
    mat2 spin = mat2(cos(spun), sin(spun), -sin(spun), cos(spun));
    for (int i = 0; i < 12; ++i) {
        float turn = float(i) * 2.4, far = 0.006 + 0.0022 * float(i);
        vec3 c = texture(sheet, at + spin * vec2(cos(turn), sin(turn)) * vec2(1.0, 1.7) * far).rgb;
        sum += c * max(dot(c, vec3(0.3, 0.5, 0.2)) - 0.78, 0.0);
    }
    return sum / 12.0;
}
#endif

void main() {
    vec3 c = texture(sheet, place).rgb;
#ifdef POLISH
    vec2 away = place - vec2(0.5, 0.45);
    float scatter = Scatter();
    float edge = dot(away, away);
    for (int i = 0; i < 5; ++i) c += texture(sheet, place - away * (rush * edge * 0.04 * (float(i) + scatter))).rgb;
    c = c / 6.0 + GlowAt(place, scatter) * 1.2;
    c *= 1.0 - 0.45 * edge;
#endif
    result = vec4(c, 1.0);
}
