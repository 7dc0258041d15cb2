// Where a thing's surface has been pushed in: see LookNames.Dents.

/// How many dents there are in a part of a thing; none in what stays stiff, such as a wheel.
int dentsIn(int own, uint joint)
{
    if (own < 0) return 0;
    vec4 row = dataAt(own + LookOffsets);
    return (int(row.w) >> min(joint, 31u) & 1) * int(row.z);
}

/// Random numbers from -1 to 1 that belong to a cell of a grid.
vec3 lotsAt(ivec3 cell)
{
    uvec3 v = uvec3(cell + 4096) * 1664525u + 1013904223u;
    v.x += v.y * v.z;
    v.y += v.z * v.x;
    v.z += v.x * v.y;
    v ^= v >> 16u;
    v.x += v.y * v.z;
    v.y += v.z * v.x;
    v.z += v.x * v.y;
    return vec3(v >> 16u) / 32767.5 - 1.0;
}

/// Uneven ground with a sharp edge wherever two cells meet. PERF: written out, since software drivers take minutes to compile loops within loops.
vec3 creased(vec3 p)
{
    const ivec2 I = ivec2(0, 1);
    ivec3 cell = ivec3(floor(p));
    vec3 share = p - vec3(cell);
    vec3 low = mix(mix(lotsAt(cell), lotsAt(cell + I.yxx), share.x), mix(lotsAt(cell + I.xyx), lotsAt(cell + I.yyx), share.x), share.y);
    vec3 high = mix(mix(lotsAt(cell + I.xxy), lotsAt(cell + I.yxy), share.x), mix(lotsAt(cell + I.xyy), lotsAt(cell + I.yyy), share.x), share.y);
    return mix(low, high, share.z);
}

/// Folds that run through crushed metal in all directions, from -1 to 1.
vec3 folds(vec3 p)
{
    vec3 q = p * mat3(2.2, 1.4, 0.7, -1.2, 2.0, 1.7, 0.9, -1.8, 2.4);
    return creased(q) + 0.5 * creased(q.yzx * 2.6);
}

/// Where a place of the surface has gone, in the thing's own space, and how much it has suffered there, from 0 to 1. It depends on nothing but the place, so that
/// faces which share an edge still do.
vec4 dented(int own, int count, vec3 p)
{
    const float ROUND = 0.25, CREASED = 0.42, BULGE = 0.3, HARSH = 0.12, BUCKLED = 0.28, LONG = 2.2;    // the fourth in metres
    vec4 moved = vec4(p, 0.0);
    vec3 fold = count > 0 ? folds(p) : vec3(0.0);
    for (int i = 0; i < TIMES(count); i++)
    {
        vec4 middle = dataAt(own + LookDents + 2 * i), push = dataAt(own + LookDents + 2 * i + 1);
        float deep = max(length(push.xyz), 1e-4);
        vec3 way = push.xyz / deep, to = p - middle.xyz;
        float within = dot(to, way), share = clamp(within / push.w, 0.0, 1.0);
        vec3 aside = (to - way * within) / middle.w;
        float give = deep * fadeOut(ROUND, 1.0, length(aside) * (1.0 + 0.15 * fold.x)) * (1.0 - share);
        // What is pressed together gets thicker.
        moved.xyz += give * (way + CREASED * fold + BULGE * aside * share);
        moved.w = max(moved.w, give / (give + HARSH));
        // A lid over what is pressed together rises in the middle.
        moved.y += BUCKLED * deep * (1.0 - way.y * way.y) * sin(3.14159 * clamp(within / (LONG * push.w), 0.0, 1.0))
            * smoothstep(0.14, 0.3, to.y) * fadeOut(0.3, 0.6, to.y) * fadeOut(0.1, 0.55, abs(dot(aside, vec3(way.z, 0.0, -way.x))));
    }
    return moved;
}
