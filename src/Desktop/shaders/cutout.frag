// Depth of what has holes: the sun falls between leaves.
uniform sampler2D colourMap;
in vec2 uv;

void main()
{
    if (texture(colourMap, uv).a < 0.5) discard;
}
