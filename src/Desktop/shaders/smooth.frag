#include view.glsl
uniform sampler2D colourMap, softMap, normalMap, depthMap;   // this picture, the ones before, motion, depth
in vec2 at;
out vec4 result;

// Each picture is drawn a part of a pixel aside; their mean has smooth edges, soft shadows and no grain.
vec3 squeeze(vec3 c) { return c / (1.0 + luminance(c) * exposure.x); }
vec3 stretch(vec3 c) { return c / max(1.0 - luminance(c) * exposure.x, 1e-3); }

/// The past between four of its pixels, by a curve through sixteen in five looks. Straight mixing would blur a little more with each picture that moves.
vec3 past(vec2 uv)
{
    vec2 p = uv * size.xy, mid = floor(p - 0.5) + 0.5, f = p - mid;
    vec2 a = f * (f * (1.0 - 0.5 * f) - 0.5), d = f * f * (0.5 * f - 0.5), c = f * (0.5 + f * (2.0 - 1.5 * f)), b = 1.0 - a - c - d;
    vec2 inner = b + c, low = (mid - 1.0) * size.zw, at = (mid + c / inner) * size.zw, high = (mid + 2.0) * size.zw;
    vec4 sum = vec4(texture(softMap, at).rgb, 1.0) * inner.x * inner.y;
    sum += vec4(texture(softMap, vec2(at.x, low.y)).rgb, 1.0) * inner.x * a.y + vec4(texture(softMap, vec2(at.x, high.y)).rgb, 1.0) * inner.x * d.y;
    sum += vec4(texture(softMap, vec2(low.x, at.y)).rgb, 1.0) * a.x * inner.y + vec4(texture(softMap, vec2(high.x, at.y)).rgb, 1.0) * d.x * inner.y;
    return max(sum.rgb / sum.a, 0.0);
}

/// Whether something near lies here in grains, because it gives way to whom the eye follows: around a pixel they come and go more than once.
bool isGrainy(ivec2 pixel, float nearest)
{
    if (followed.w == 0.0 || nearest > dot(followed.xyz - eye.xyz, forward.xyz) - 0.5 * followed.w) return false;
    const ivec2 RING[8] = ivec2[](ivec2(-1, -1), ivec2(0, -1), ivec2(1, -1), ivec2(1, 0), ivec2(1, 1), ivec2(0, 1), ivec2(-1, 1), ivec2(-1, 0));
    ivec2 last = ivec2(size.xy) - 1;
    int changes = 0;
    bool wasBehind = ahead(texelFetch(depthMap, clamp(pixel + RING[7], ivec2(0), last), 0).r) > 1.2 * nearest;
    for (int i = 0; i < 8; i++)
    {
        bool isBehind = ahead(texelFetch(depthMap, clamp(pixel + RING[i], ivec2(0), last), 0).r) > 1.2 * nearest;
        if (isBehind != wasBehind) changes++;
        wasBehind = isBehind;
    }
    return changes > 2;
}

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy), last = ivec2(size.xy) - 1;
    vec3 mid = squeeze(texelFetch(colourMap, pixel, 0).rgb), sum = mid, squares = mid * mid;
    float nearest = 1.0;
    ivec2 front = pixel;
    for (int i = 0; i < 9; i++)
    {
        ivec2 side = clamp(pixel + ivec2(i % 3 - 1, i / 3 - 1), ivec2(0), last);
        float d = texelFetch(depthMap, side, 0).r;
        if (d < nearest) { nearest = d; front = side; }
        if (i == 4) continue;
        vec3 c = squeeze(texelFetch(colourMap, side, 0).rgb);
        sum += c;
        squares += c * c;
    }
    // An edge moves with what is in front of it.
    vec2 motion;
    if (nearest < 1.0) motion = texelFetch(normalMap, front, 0).xy;
    else
    {
        vec4 before = viewBefore * vec4(eye.xyz + wayTo(at) * 1000.0, 1.0), now = viewStill * vec4(eye.xyz + wayTo(at) * 1000.0, 1.0);
        motion = (now.xy / now.w - before.xy / before.w) * 0.5;
    }
    vec2 from = at - motion;
    float keep = exposure.z;
    if (any(notEqual(clamp(from, 0.0, 1.0), from))) keep = 0.0;

    // What the past shows must lie within what the neighbours show now, or it is a ghost.
    vec3 mean = sum / 9.0, spread = sqrt(max(squares / 9.0 - mean * mean, 0.0)) * exposure.w + 0.001;
    if (isGrainy(pixel, ahead(nearest))) mid = mean;
    vec3 old = clamp(squeeze(past(from)), mean - spread, mean + spread);
    result = vec4(stretch(mix(mid, old, keep)), 1.0);
}
