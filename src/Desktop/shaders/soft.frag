#include view.glsl
uniform sampler2D normalMap, depthMap;
#include shadow.glsl
in vec2 at;
layout(location = 0) out vec4 result;   // contact shade, share of sunlit air, distance
layout(location = 1) out vec4 glow;

const int OVERHEAD_TAPS = SHADE_TAPS / 3, TAPS_ASIDE = SHADE_TAPS - OVERHEAD_TAPS;

/// Whether a parasol, a table or somebody hides the sky from the ground that way. Without that they would float where no sun throws their shadow.
float hidesSky(vec3 p, float noise)
{
    const float REACH = 3.0, LEAN = 0.35, THICK = 3.4;    // metres up, metres aside on each of them, and how thick things are taken to be
    float hides = 0.0, turn = noise * 3.0 * 6.2831853;
    vec3 way = vec3(LEAN * cos(turn), 1.0, LEAN * sin(turn));
    for (int i = 0; i < OVERHEAD_TAPS; i++)
    {
        vec3 q = p + way * (REACH * (float(i) + noise) / float(OVERHEAD_TAPS));
        float away = max(dot(q, forward.xyz), lens.x);
        vec3 to = q / away - corner.xyz;
        vec2 uv = vec2(dot(to, across.xyz) / dot(across.xyz, across.xyz), dot(to, upward.xyz) / dot(upward.xyz, upward.xyz));
        float before = away - ahead(textureLod(depthMap, uv, 0.0).r);
        // What leaves the picture is lost bit by bit.
        vec2 rim = smoothstep(vec2(0.0), vec2(0.08), min(uv, 1.0 - uv));
        hides = max(hides, smoothstep(0.0, 0.4, before) * fadeOut(0.5 * THICK, THICK, before) * rim.x * rim.y);
    }
    return hides;
}

float contactShade(vec2 uv, vec3 ray, float straight, vec3 n, float noise)
{
    vec3 p = ray * straight;
    const float reach = 1.6;
    vec2 spread = reach / straight / vec2(length(across.xyz), length(upward.xyz));
    float shut = 0.0;
    for (int i = 0; i < TAPS_ASIDE; i++)
    {
        float r = (float(i) + noise) / float(TAPS_ASIDE), a = (float(i) * 0.618 + noise * 3.0) * 6.2831853;
        vec2 to = uv + r * r * vec2(cos(a), sin(a)) * min(spread, vec2(0.25));
        vec3 v = wayTo(to) * ahead(textureLod(depthMap, to, 0.0).r) - p;
        float d2 = dot(v, v);
        shut += max(dot(v, n) - 0.012 * straight * 0.25 - 0.01, 0.0) / (d2 + 0.02) * max(1.0 - d2 / (reach * reach), 0.0) * r;
    }
    float open = pow(max(1.0 - shut * 1.7 / float(TAPS_ASIDE), 0.0), 1.4);
    // By night lamps throw shadows.
    float share = 0.8 * fadeOut(0.5, 1.0, sunlight.w);
    return share > 0.0 && n.y > 0.8 && straight < 60.0 ? open * (1.0 - share * hidesSky(p, noise)) : open;
}

void main()
{
    ivec2 pixel = min(ivec2(gl_FragCoord.xy) * 2, textureSize(depthMap, 0) - 1);
    float depth = texelFetch(depthMap, pixel, 0).r;
    vec2 uv = (vec2(pixel) + 0.5) * size.zw;
    float noise = grain(gl_FragCoord.xy), straight = depth == 1.0 ? lens.y : ahead(depth);
    vec3 ray = wayTo(uv);
    float open = 1.0, sunny = 1.0;
#if SHADE_TAPS > 0
    if (depth < 1.0) open = contactShade(uv, ray, straight, unfold(texelFetch(normalMap, pixel, 0).xy), noise);
#endif
#if SHAFTS > 0
    if (sun.w > 0.0)
    {
        float aslant = length(ray), most = min(straight, min(shadowReach.w, 140.0));
        sunny = 0.0;
        for (int i = 0; i < SHAFTS; i++)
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
    result = vec4(open, sunny, straight, 0.0);
    glow = vec4(sum * fog.x * 0.02, 1.0);
}
