#include view.glsl
uniform sampler2D softMap;
in vec2 at;
out vec4 result;

// Sixteen neighbours cover the grain's pattern; those at another distance do not count.
void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy), last = textureSize(softMap, 0) - 1;
    float straight = texelFetch(softMap, pixel, 0).b;
    vec3 sum = vec3(0.0);
    for (int y = -2; y < 2; y++)
        for (int x = -2; x < 2; x++)
        {
            vec4 s = texelFetch(softMap, clamp(pixel + ivec2(x, y), ivec2(0), last), 0);
            float w = 1.0 / (0.03 + abs(s.b - straight) / straight);
            sum += vec3(s.rg, 1.0) * w;
        }
    result = vec4(sum.rg / sum.b, straight, 1.0);
}
