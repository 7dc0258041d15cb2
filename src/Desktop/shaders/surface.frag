#include view.glsl
#include surface.glsl
layout(location = 0) out vec4 outColour;    // square root of the colour, glow
layout(location = 1) out vec2 outNormal;
layout(location = 2) out vec4 outSurface;   // roughness, metal, varnish, leaf; what moves takes the upper half of the last
layout(location = 3) out vec2 outMotion;
in vec4 now, before;

void main()
{
    Stuff s = describe();
    outColour = vec4(sqrt(clamp(s.colour, 0.0, 1.0)), s.glow);
    outNormal = fold(s.normal);
    outSurface = vec4(s.rough, s.metal, s.coat, (s.leaf * 127.0 + more.y * 128.0) / 255.0);
    outMotion = (now.xy / now.w - before.xy / before.w) * 0.5;
}
