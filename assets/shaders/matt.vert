// Scenery without gloss: its light is worked out at the corners, which costs far less than at every pixel.
in vec4 vertex;
in vec3 normal;
in vec4 colour;
in vec2 uv0; // gloss of the ground, glow
uniform mat4 worldViewProj, world, shadowProj;
uniform vec3 eye, toSun, sun, fromSky, fromGround, skyHorizon, skyGlow;
uniform float time, fogDensity;
uniform vec4 tone;
#ifdef LAMPS
uniform int lampCount;
uniform vec4 lampPlace[4], lampColour[4]; // w of the place: 1 / range
#endif
out vec4 place;        // x and z in the world, fog, how near to the sun's direction
out vec3 inShadowMap;
out vec3 shaded, sunlit;

void main() {
    vec4 at = vertex;
    if (colour.a < 0.99) at.y += 0.3 * max(0.0, sin(time * 7.0 + colour.a * 40.0)); // a jumping crowd
    gl_Position = worldViewProj * at;
    vec3 position = (world * at).xyz, facing = normalize(mat3(world) * normal), albedo = colour.rgb * colour.rgb * tone.rgb;
    vec3 light = mix(fromGround, fromSky, facing.y * 0.5 + 0.5) + uv0.y;
#ifdef LAMPS
    for (int i = 0; i < lampCount; ++i) {
        vec3 way = lampPlace[i].xyz - position;
        float far = length(way), fall = max(0.0, 1.0 - far * lampPlace[i].w);
        light += lampColour[i].rgb * fall * fall * max(0.0, dot(facing, way) / far * 0.7 + 0.3);
    }
#endif
    shaded = albedo * light;
    sunlit = albedo * sun * clamp(dot(facing, toSun) * 0.9 + 0.1, 0.0, 1.0);
    inShadowMap = (shadowProj * vec4(position, 1.0)).xyz;
    vec3 ray = position - eye;
    float far = length(ray), ahead = max(dot(ray, toSun) / far, 0.0);
    place = vec4(position.xz, 1.0 - exp(-far * fogDensity), ahead * ahead * ahead);
#ifdef GROUND
    // A road mirrors the low sky to whoever looks along it, and has a bright path towards the sun.
    float grazing = 1.0 - max(dot(facing, ray) / -far, 0.0), path = max(dot(reflect(ray / far, facing), toSun), 0.0);
    grazing *= grazing, grazing *= grazing, path *= path, path *= path;
    shaded += mix(skyHorizon, skyGlow, place.w) * (uv0.x * grazing * grazing);
    sunlit += sun * (uv0.x * path * path * grazing);
#endif
}
