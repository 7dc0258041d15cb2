// Where a thing's surface has been pushed in: see LookNames.Dents.

/// How many dents there are in a part of a thing; none in what stays stiff, such as a wheel.
int dentsIn(int own, uint joint)
{
    if (own < 0) return 0;
    vec4 row = dataAt(own + LookOffsets);
    return (int(row.w) >> min(joint, 31u) & 1) * int(row.z);
}

/// Folds that run through crushed metal in all directions, from -1 to 1.
vec3 folds(vec3 p)
{
    vec3 q = p * mat3(2.1, 1.3, 0.7, -1.1, 1.9, 1.6, 0.9, -1.7, 2.3) + 0.3 * sin(p.yzx * 5.0);
    return (abs(fract(q) - 0.5) + 0.4 * abs(fract(q.yzx * 2.7) - 0.5)) * 2.8 - 1.0;
}

/// Where a place of the surface has gone, in the thing's own space, and how much it has suffered there, from 0 to 1. It depends on nothing but the place, so that
/// faces which share an edge still do.
vec4 dented(int own, int count, vec3 p)
{
    const float ROUND = 0.25, CREASED = 0.2, BULGE = 0.3, HARSH = 0.12;    // the last in metres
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
    }
    return moved;
}
