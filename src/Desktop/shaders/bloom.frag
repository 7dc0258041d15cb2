#include view.glsl
uniform sampler2D colourMap;
in vec2 at;
out vec4 result;

vec3 tap(vec2 p) { return texture(colourMap, p).rgb; }

void main()
{
    vec2 t = 1.0 / vec2(textureSize(colourMap, 0));
#ifdef DOWN
    vec3 c = tap(at) * 0.2 + (tap(at + t * vec2(-1.0, -1.0)) + tap(at + t * vec2(1.0, -1.0)) + tap(at + t * vec2(-1.0, 1.0)) + tap(at + t)) * 0.125;
    c += (tap(at + t * vec2(-2.0, 0.0)) + tap(at + t * vec2(2.0, 0.0)) + tap(at + t * vec2(0.0, -2.0)) + tap(at + t * vec2(0.0, 2.0))) * 0.075;
    result = vec4(min(c, vec3(60.0 / exposure.x)), 1.0);
#else
    vec3 c = tap(at) * 4.0 + (tap(at + vec2(t.x, 0.0)) + tap(at - vec2(t.x, 0.0)) + tap(at + vec2(0.0, t.y)) + tap(at - vec2(0.0, t.y))) * 2.0;
    c += tap(at + t) + tap(at - t) + tap(at + vec2(t.x, -t.y)) + tap(at + vec2(-t.x, t.y));
    result = vec4(c / 16.0, 1.0);
#endif
}
