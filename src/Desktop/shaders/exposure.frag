#include view.glsl
uniform sampler2D glowMap, exposureMap;
uniform vec4 eyes;      // darkest and brightest mean that need no change, share of the way to go in this picture toward light and toward darkness
out vec4 result;

// An eye gets used to a tunnel and to the light behind it. Within the range of an ordinary street nothing changes.
void main()
{
    float sum = 0.0;
    for (int y = 0; y < TIMES(6); y++)
        for (int x = 0; x < TIMES(10); x++)
            sum += log(max(luminance(textureLod(glowMap, (vec2(x, y) + 0.5) / vec2(10.0, 6.0), 0.0).rgb) * exposure.x, 1e-4));
    float mean = exp(sum / 60.0), wanted = 1.0;
    // A night outside stays a night.
    if (mean < eyes.x) wanted = min(pow(eyes.x / mean, 0.9), mix(7.0, 1.2, sunlight.w));
    if (mean > eyes.y) wanted = max(pow(eyes.y / mean, 0.75), 0.3);
    float before = texelFetch(exposureMap, ivec2(0), 0).r;
    if (!(before > 0.0)) before = 1.0;
    result = vec4(exp(mix(log(before), log(wanted), wanted < before ? eyes.z : eyes.w)), mean, 0.0, 1.0);
}
