in vec4 vertex;
#ifdef JOINTED
in vec4 blendIndices;
uniform vec4 bones[72]; // three rows a bone
uniform mat4 viewProj;
void main() {
    int bone = int(blendIndices.x) * 3;
    gl_Position = viewProj * vec4(dot(bones[bone], vertex), dot(bones[bone + 1], vertex), dot(bones[bone + 2], vertex), 1.0);
}
#else
uniform mat4 worldViewProj;
void main() { gl_Position = worldViewProj * vertex; }
#endif
