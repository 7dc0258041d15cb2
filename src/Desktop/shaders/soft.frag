#include view.glsl
uniform sampler2D normalMap, depthMap;
#include shadow.glsl
in vec2 at;
layout(location = 0) out vec4 result;   // contact shade, share of sunlit air, distance
layout(location = 1) out vec4 glow;

/// One of sixteen even steps from 0 to 1 for each pixel of a square of four by four: the blur takes the mean of just so many, and leaves no grain of them.
float stepOf(ivec2 pixel)
{
    int a = pixel.x ^ pixel.y, b = pixel.y;
    int order = (a & 1) << 3 | (b & 1) << 2 | (a & 2) | (b & 2) >> 1;
    return fract((float(order) + 0.5) / 16.0 + forward.w * 0.6180340);
}

float contactShade(vec2 uv, vec3 ray, float straight, vec3 n, float noise)
{
    vec3 p = ray * straight;
    const float reach = 1.6;
    vec2 spread = reach / straight / vec2(length(across.xyz), length(upward.xyz));
    float shut = 0.0;
    for (int i = 0; i < TIMES(SHADE_TAPS); i++)
    {
        float r = (float(i) + noise) / float(SHADE_TAPS), a = (float(i) * 0.618 + noise * 3.0) * 6.2831853;
        vec2 to = uv + r * r * vec2(cos(a), sin(a)) * min(spread, vec2(0.25));
        vec3 v = wayTo(to) * ahead(textureLod(depthMap, to, 0.0).r) - p;
        float d2 = dot(v, v);
        shut += max(dot(v, n) - 0.012 * straight * 0.25 - 0.01, 0.0) / (d2 + 0.02) * max(1.0 - d2 / (reach * reach), 0.0) * r;
    }
    return pow(max(1.0 - shut * 3.0 / float(SHADE_TAPS), 0.0), 1.4);
}

void main()
{
    ivec2 pixel = min(ivec2(gl_FragCoord.xy) * 2, textureSize(depthMap, 0) - 1);
    float depth = texelFetch(depthMap, pixel, 0).r;
    vec2 uv = (vec2(pixel) + 0.5) * size.zw;
    float noise = stepOf(ivec2(gl_FragCoord.xy)), straight = depth == 1.0 ? lens.y : ahead(depth);
    vec3 ray = wayTo(uv);
    float open = 1.0, sunny = 1.0;
#if SHADE_TAPS > 0
    if (depth < 1.0)
    {
        vec3 n = unfold(texelFetch(normalMap, pixel, 0).xy);
        open = contactShade(uv, ray, straight, n, noise);
    }
#endif
#if SHAFTS > 0
    if (sun.w > 0.0)
    {
        float aslant = length(ray), most = min(straight, min(shadowReach.w, 140.0));
        sunny = 0.0;
        for (int i = 0; i < TIMES(SHAFTS); i++)
        {
            float t = (float(i) + noise) / float(SHAFTS) * most;
            sunny += sunAt(eye.xyz + ray * t, t * aslant);
        }
        sunny /= float(SHAFTS);
    }
#endif

    // Haze around lamps: the light that one lamp scatters toward the eye along the whole way has a closed form. Far beside the lamp less of it is seen, or
    // it would lie over the whole street as a grey veil.
    vec3 sum = vec3(0.0), way = normalize(ray);
    float end = straight * length(ray);
    for (int i = 0; i < int(fog.z); i++)
    {
        int lamp = int(lamps.x) + i * LampSize;
        vec3 to = dataAt(lamp + LampPlace).xyz - eye.xyz;
        float beside = dot(to, way), off = sqrt(max(dot(to, to) - beside * beside, 0.0)) + 0.06;
        // The angle under which the lamp sees the way: atan((end - beside) / off) + atan(beside / off), in one step.
        sum += dataAt(lamp + LampColour).rgb * atan(end * off, off * off - beside * (end - beside)) / (off * (1.0 + 0.4 * off * off));
    }
    result = vec4(open, sunny, straight, 1.0);
    glow = vec4(sum * fog.x * 0.02, 1.0);
}
