#include view.glsl
uniform sampler2D softMap;
in vec2 at;
out vec4 result;

// Sixteen neighbours cover the grain's pattern; those at another distance do not count.
void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy), last = textureSize(softMap, 0) - 1;
    float straight = texelFetch(softMap, pixel, 0).b;
    vec4 sum = vec4(0.0);
    for (int y = -2; y < 2; y++)
        for (int x = -2; x < 2; x++)
        {
            vec4 s = texelFetch(softMap, clamp(pixel + ivec2(x, y), ivec2(0), last), 0);
            float w = 1.0 / (0.03 + abs(s.b - straight) / straight);
            sum += vec4(s.rga, 1.0) * w;
        }
    sum /= sum.a;
    // Few of the looks up meet a thin thing such as a parasol, and it hides the sky all the same.
    result = vec4(sum.r * (1.0 - 0.6 * smoothstep(0.0, 0.6, sum.b)), sum.g, straight, 0.0);
}
