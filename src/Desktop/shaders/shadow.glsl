uniform sampler2DArrayShadow shadowMap;
uniform sampler2DArray shadowDepth;

#ifdef ALL_AROUND
/// Pictures from other places share one map that lies all around the eye.
int mapFor(float distance) { return 4; }
#else
int mapFor(float distance) { return min(distance < shadowReach.x ? 0 : distance < shadowReach.y ? 1 : distance < shadowReach.z ? 2 : 3, SHADOW_MAPS - 1); }
#endif

/// The maps of the rings come first, the one all around after them.
float layerOf(int map) { return float(min(map, SHADOW_MAPS)); }

/// One hard look, for air and for far away.
float sunAt(vec3 p, float distance)
{
    int map = mapFor(distance);
    vec3 q = (shadow[map] * vec4(p, 1.0)).xyz;
    return texture(shadowMap, vec4(q.xy, layerOf(map), q.z));
}

/// Point i of a spiral that fills a disc evenly. In an unrolled loop it is a constant.
vec2 spiral(int i, int count) { return sqrt((float(i) + 0.5) / float(count)) * vec2(cos(float(i) * 2.4), sin(float(i) * 2.4)); }

/// Sun with an edge that widens with the distance between the thing and its shadow.
float softSun(vec3 p, vec3 n, float noise)
{
    float distance = length(p - eye.xyz);
    // The change between maps is spread over some pixels, so no line shows.
    int map = mapFor(distance * (0.94 + 0.12 * noise));
    if (distance > shadowReach.w) return 1.0;
    float texel = shadowTexel[map & 3], side = 1.0 - dot(n, sunFrom.xyz);
    vec3 q = (shadow[map] * vec4(p + n * texel * (1.5 + 2.5 * side), 1.0)).xyz;
    float width = 1.0 / (texel * float(textureSize(shadowMap, 0).x)), radius = texel * 1.2, c = cos(noise * 6.2831853), s = sin(noise * 6.2831853);
    mat2 turn = mat2(c, s, -s, c);
#if BLOCKERS > 0
    float found = 0.0, depth = 0.0;
    const float softness = 0.022;    // tangent of the sun's width; the true 0.009 looks hard in a painted world
    for (int i = 0; i < BLOCKERS; i++)
    {
        float d = texture(shadowDepth, vec3(q.xy + turn * spiral(i, BLOCKERS) * 0.35 * width, layerOf(map))).r;
        if (d < q.z) { found += 1.0; depth += d; }
    }
    if (found == 0.0) return 1.0;
    radius = max((q.z - depth / found) * SHADOW_DEPTH * softness, radius);
#endif
    radius *= width;
    float lit = 0.0;
    for (int i = 0; i < TAPS; i++) lit += texture(shadowMap, vec4(q.xy + turn * spiral(i, TAPS) * radius, layerOf(map), q.z));
    return lit / float(TAPS);
}
