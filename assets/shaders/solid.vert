// Solids and jointed figures. Gloss and glow, or the place in a picture, ride in the texture coordinates.
in vec4 vertex;
in vec3 normal;
in vec4 colour;
in vec2 uv0;
uniform float time;
#ifdef JOINTED
in vec4 blendIndices;
uniform vec4 bones[72]; // three rows a bone
uniform mat4 viewProj;
#else
uniform mat4 worldViewProj, world;
#endif
// Few outputs: each one makes every triangle bigger in a software renderer's memory.
out vec4 position, facing;
out vec3 tint;

void main() {
#ifdef JOINTED
    int bone = int(blendIndices.x) * 3;
    vec4 a = bones[bone], b = bones[bone + 1], c = bones[bone + 2];
    position.xyz = vec3(dot(a, vertex), dot(b, vertex), dot(c, vertex));
    facing.xyz = vec3(dot(a.xyz, normal), dot(b.xyz, normal), dot(c.xyz, normal));
    gl_Position = viewProj * vec4(position.xyz, 1.0);
#else
    vec4 at = vertex;
    if (colour.a < 0.99) at.y += 0.3 * max(0.0, sin(time * 7.0 + colour.a * 40.0)); // a jumping crowd
    position.xyz = (world * at).xyz;
    facing.xyz = mat3(world) * normal;
    gl_Position = worldViewProj * at;
#endif
    position.w = uv0.x;
    facing.w = uv0.y;
    tint = colour.rgb * colour.rgb; // close enough to linear light
}
