// The finished 3D picture on its way to the window.
in vec2 place;
uniform sampler2D sheet;
uniform float rush; // 0..1: how fast the camera flies ahead
out vec4 result;

#ifdef POLISH
vec3 GlowAt(vec2 at) {
    vec3 sum = vec3(0.0);
    for (int i = 0; i < 12; ++i) {
        float turn = float(i) * 2.4, far = 0.006 + 0.0022 * float(i);
        vec3 c = texture(sheet, at + vec2(cos(turn), sin(turn) * 1.7) * far).rgb;
        sum += c * max(dot(c, vec3(0.3, 0.5, 0.2)) - 0.78, 0.0);
    }
    return sum / 12.0;
}
#endif

void main() {
    vec3 c = texture(sheet, place).rgb;
#ifdef POLISH
    vec2 away = place - vec2(0.5, 0.45);
    float edge = dot(away, away);
    for (int i = 1; i <= 5; ++i) c += texture(sheet, place - away * (rush * edge * 0.04 * float(i))).rgb;
    c = c / 6.0 + GlowAt(place) * 1.2;
    c *= 1.0 - 0.45 * edge;
#endif
    result = vec4(c, 1.0);
}
