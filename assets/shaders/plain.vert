// For slow machines: light, haze and all are worked out at the corners, for solids, scenery and jointed figures alike.
in vec4 vertex;
in vec3 normal;
in vec4 colour;
in vec2 uv0; // gloss, glow
uniform vec3 eye, toSun, sun, skyTop, skyHorizon, skyGlow, fromSky, fromGround;
uniform float time, fogDensity;
uniform vec4 tone;
#ifdef JOINTED
in vec4 blendIndices;
uniform vec4 bones[72]; // three rows a bone
uniform mat4 viewProj;
#else
uniform mat4 worldViewProj, world;
#endif
out vec3 paint;
#ifdef GROUND
out vec2 place;
#endif

void main() {
#ifdef JOINTED
    int bone = int(blendIndices.x) * 3, other = int(blendIndices.y) * 3;
    float share = blendIndices.z / 255.0;
    vec4 a = mix(bones[bone], bones[other], share), b = mix(bones[bone + 1], bones[other + 1], share),
         c = mix(bones[bone + 2], bones[other + 2], share);
    vec3 position = vec3(dot(a, vertex), dot(b, vertex), dot(c, vertex));
    vec3 facing = vec3(dot(a.xyz, normal), dot(b.xyz, normal), dot(c.xyz, normal));
    gl_Position = viewProj * vec4(position, 1.0);
#else
    vec4 at = vertex;
    if (colour.a < 0.99) at.y += 0.3 * max(0.0, sin(time * 7.0 + colour.a * 40.0)); // a jumping crowd
    vec3 position = (world * at).xyz, facing = mat3(world) * normal;
    gl_Position = worldViewProj * at;
#endif
    facing = normalize(facing);
    vec3 light = mix(fromGround, fromSky, facing.y * 0.5 + 0.5) + sun * clamp(dot(facing, toSun) * 0.9 + 0.1, 0.0, 1.0);
    vec3 lit = colour.rgb * colour.rgb * tone.rgb * (light * (1.0 - 0.5 * uv0.x) + uv0.y), ray = position - eye;
    float up = reflect(normalize(ray), facing).y;
    vec3 mirror = mix(mix(fromGround * 0.6, skyHorizon, smoothstep(-0.12, 0.06, up)), skyTop + fromSky * 0.5,
                      smoothstep(0.08, 0.8, up));
    lit += mirror * uv0.x * (0.18 + 0.5 * uv0.x);
    float far = length(ray), ahead = max(dot(ray, toSun) / far, 0.0), thick = 1.0 - exp(-far * fogDensity);
    lit = sqrt(clamp(mix(lit, mix(skyHorizon, skyGlow, ahead * ahead * ahead), thick * thick), 0.0, 1.0));
    paint = mix(lit, lit * lit * (3.0 - 2.0 * lit), 0.45 * (1.0 - thick)); // deeper shades, brighter lights
#ifdef GROUND
    place = position.xz;
#endif
}
