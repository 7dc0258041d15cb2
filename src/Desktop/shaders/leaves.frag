#define MATT
#include view.glsl
#include surface.glsl

// Depth of leaves for weak machines, so that only the front one of a crown's many layers is lit.
void main()
{
    if (texture(colourMap, uv).a < base.a) discard;
    if (texture(surfaceMap, uv).r < 1.0) thinOut();    // not the bark in the same picture
}
