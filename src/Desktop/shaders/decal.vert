#include view.glsl
uniform int first;

flat out int decal;

// The box of a decal; it is drawn from its back faces, so the eye may stand inside.
void main()
{
    const int corners[36] = int[](0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5);
    int corner = corners[gl_VertexID];
    decal = first + gl_InstanceID * DecalSize;
    vec3 p = vec3(corner & 1, corner >> 1 & 1, corner >> 2) - 0.5;
    mat4x3 box = matrixAt(decal + DecalBox);
    gl_Position = view * vec4(box * vec4(p, 1.0), 1.0);
}
