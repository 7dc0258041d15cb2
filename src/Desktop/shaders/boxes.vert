uniform mat4 sight;
uniform vec3 corners[128];    // the least and the most of each box

// One strip goes round all six sides of a box; each bit of these numbers belongs to one of its fourteen corners.
void main()
{
    int corner = 1 << gl_VertexID;
    vec3 share = vec3((0x287A & corner) != 0, (0x02AF & corner) != 0, (0x31E3 & corner) != 0);
    gl_Position = sight * vec4(mix(corners[gl_InstanceID * 2], corners[gl_InstanceID * 2 + 1], share), 1.0);
}
