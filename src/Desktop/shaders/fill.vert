out vec2 at;

// One triangle that covers the whole picture.
void main()
{
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(at * 2.0 - 1.0, 1.0, 1.0);    // as far away as can be
}
