in vec4 position;
uniform vec3 eye, toSun, skyTop, skyHorizon, skyGlow, sun;
uniform sampler2D sheet;
out vec4 result;

void main() {
    vec3 ray = normalize(position.xyz - eye);
    float up = max(ray.y, 0.0), ahead = max(dot(ray, toSun), 0.0), halo = ahead * ahead * ahead;
    vec3 low = mix(skyHorizon, skyGlow, halo);
    float t = smoothstep(0.05, 0.75, sqrt(up));
    vec3 c = mix(low, skyTop, t) + skyHorizon * vec3(0.55, 0.10, 0.45) * t * (1.0 - t); // no grey in between
    vec2 at = ray.xz / (ray.y + 0.12);
    float cloud = texture(sheet, at * vec2(0.035, 0.012)).r * 0.65 + texture(sheet, at * vec2(0.11, 0.03)).r * 0.35;
    cloud = smoothstep(0.50, 0.66, cloud) * smoothstep(0.03, 0.16, up);
    c = mix(c, low * 1.25 + sun * 0.12, cloud * 0.7);
    c += sun * (pow(ahead, 2400.0) * 2.0 + pow(ahead, 90.0) * 0.2);
    result = vec4(sqrt(c), 1.0);
}
