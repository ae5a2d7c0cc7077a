in vec4 position;
uniform vec3 eye, toSun, skyTop, skyHorizon, skyGlow, sun;
uniform float stars, clouds, time;
uniform sampler2D sheet;
out vec4 result;

float StarAt(vec3 ray) {
    vec2 at = ray.xz / (abs(ray.y) + 0.35) * 42.0, cell = floor(at);
    vec2 chance = fract(sin(vec2(dot(cell, vec2(127.1, 311.7)), dot(cell, vec2(269.5, 183.3)))) * 43758.5);
    float far = length(at - cell - 0.2 - chance * 0.6);
    return step(0.72, chance.x) * max(0.0, 1.0 - far * 9.0) * (0.6 + 0.4 * sin(time * 2.0 + chance.y * 40.0));
}

void main() {
    vec3 ray = normalize(position.xyz - eye);
    float up = max(ray.y, 0.0), ahead = max(dot(ray, toSun), 0.0), halo = ahead * ahead * ahead;
    vec3 low = mix(skyHorizon, skyGlow, halo);
    float t = smoothstep(0.05, 0.75, sqrt(up));
    vec3 c = mix(low, skyTop, t) + skyHorizon * vec3(0.55, 0.10, 0.45) * t * (1.0 - t); // no grey in between
    if (stars > 0.0) c += StarAt(ray) * stars * smoothstep(0.04, 0.3, up);

    vec2 at = ray.xz / (ray.y + 0.12) + time * 0.004;
    float mass = texture(sheet, at * vec2(0.035, 0.012)).r * 0.65 + texture(sheet, at * vec2(0.11, 0.03)).r * 0.35;
    float cloud = smoothstep(0.48, 0.66, mass) * smoothstep(0.03, 0.16, up) * clouds;
    vec3 lit = low * 1.25 + sun * (0.10 + 0.35 * halo), shade = mix(low, skyTop, 0.45);
    c = mix(c, mix(lit, shade, smoothstep(0.56, 0.74, mass)), cloud * 0.75); // bright edges, darker hearts

    float disc = smoothstep(0.99925, 0.99945, ahead);
    float shine = pow(ahead, 56.0), gleam = shine * shine;
    gleam *= gleam, gleam *= gleam;
    c += sun * (disc * 1.6 * (1.0 - cloud * 0.6) + gleam * gleam * 0.8 + shine * 0.16);
    result = vec4(sqrt(c), 1.0);
}
