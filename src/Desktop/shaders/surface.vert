#include view.glsl
#ifdef JOINTS
#include dents.glsl
#endif
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec2 texel;
layout(location = 3) in vec4 colour;
layout(location = 4) in uvec4 joints;
layout(location = 5) in vec4 weights;
layout(location = 6) in int shapes;
layout(location = 7) in uint entry;

uniform sampler2D shapeMap;
uniform mat4 sight;

invariant gl_Position;

#if defined(JOINTS) && !defined(DEPTH)
flat out float paint;  // 1 for the first, -1 for the second
#endif
#ifndef DEPTH
out vec3 place, facing;
out vec2 uv;
out vec4 hue;          // colours of the corner and of the thing
flat out vec4 more;    // where own colours and numbers are, -1 for none; 1 for what moves; how much is there while fading, 0 for what gives way, 1.25 for what stays faintly, 1.375 for a house round the eye, 1.4375 for cloth that gives way; a number of the thing's own
#endif
#ifdef DENTS
out vec4 metal;        // the place before any blow, in the thing's own space, and the number of dents
flat out int thing;    // where its data are
#endif
#ifdef MOTION
out vec4 now, before;
#endif

#ifdef JOINTS
mat4x3 skin(int at)
{
    mat4x3 sum = matrixAt(at + int(joints.x) * JointSize) * weights.x;
    if (weights.y > 0.0) sum += matrixAt(at + int(joints.y) * JointSize) * weights.y;
    if (weights.z > 0.0) sum += matrixAt(at + int(joints.z) * JointSize) * weights.z;
    if (weights.w > 0.0) sum += matrixAt(at + int(joints.w) * JointSize) * weights.w;
    return sum * (1.0 / dot(weights, vec4(1.0)));    // a byte each, so they seldom add up to one
}

vec4 shapeAt(int index) { return texelFetch(shapeMap, ivec2(index & 1023, index >> 10), 0); }

/// Closed eyes, open mouths: each shape moves its corners by a share.
void reshape(int count, int shares, inout vec3 p, inout vec3 n)
{
    for (int i = 0; i < count; i++)
    {
        float share = dataAt(shares + i / 4)[i & 3];
        if (share == 0.0) continue;
        p += shapeAt(shapes + i * 2).xyz * share;
        n += shapeAt(shapes + i * 2 + 1).xyz * share;
    }
}

/// The same place in another cell of the palette, if the outfit has one for it. Each swap is one number: from times all cells, plus to.
vec2 recolour(vec2 spot, int firstJoint)
{
    const ivec2 grid = ivec2(32, 16);
    const int cells = grid.x * grid.y, outfitSize = 3;
    ivec2 cell = ivec2(spot * vec2(grid));
    int own = cell.y * grid.x + cell.x, other = own;
    for (int i = 1; i <= outfitSize; i++)
    {
        ivec4 swaps = ivec4(dataAt(firstJoint - i)), moves = ivec4(equal(swaps / cells, ivec4(own))) * (swaps % cells - own);
        other += moves.x + moves.y + moves.z + moves.w;
    }
    return spot + vec2(ivec2(other % grid.x, other / grid.x) - cell) / vec2(grid);
}

/// How far a corner of a car's number comes out of the plate, in metres. In each place of a number lie several digits, of which one is to be seen. Which one
/// follows from the car's home, a place in the world.
float digitRise(int own, vec3 here)
{
    const vec2 GRID = vec2(32.0, 16.0), DIGITS = vec2(21.0, 4.0), EDGE = vec2(0.125, 0.29);    // their cell of the palette, and where they lie in it
    const int CHOICES = 4, PLACES = 3;    // as art/vehicles/fittings.py has them
    vec2 spot = texel * GRID - DIGITS;
    int digit = int(floor((spot.x - EDGE.x) / (1.0 - 2.0 * EDGE.x) * float(CHOICES * PLACES)));
    if (abs(spot.y - EDGE.y) > 0.01 || digit < 0 || digit >= CHOICES * PLACES) return 0.0;
    vec4 home = own >= 0 ? dataAt(own + LookHome) : vec4(0.0);
    int number = int(dot(home.xyz + home.w * here, vec3(1.0, 3.0, 7.0))) * 37;
    return (number >> (2 * (digit / CHOICES)) & 3) == digit % CHOICES ? 0.007 : 0.0;
}

#endif

void main()
{
    int at = int(entry & 0x7FFFFFu);
    vec3 p = position, n = normal.xyz;
#if defined(JOINTS) || !defined(DEPTH)
    vec4 rest = dataAt(at + PartLinks);
#endif
#ifdef JOINTS
    int shapeCount = int(rest.z) >> 1;
    if (shapes >= 0 && shapeCount > 0) reshape(shapeCount, int(rest.w) - 1, p, n);
    bool isJointed = rest.x > 0.0;
    int own = int(rest.y) - 1, dents = isJointed ? dentsIn(own, joints.x) : 0;
#ifndef DEPTH
    // A bent plate would else cover them here and there.
    p += n * digitRise(own, matrixAt(at + PartPlace)[3]) * (dents > 0 ? 4.0 : 1.0);
#endif
    vec3 resting = p;
    if (isJointed)
    {
        mat4x3 m = skin(int(rest.x) - 1 + JointPlace);
        p = m * vec4(p, 1.0);
        n = mat3(m) * n;
    }
#ifdef DENTS
    metal = vec4(p, float(dents));
    thing = at;
#endif
    if (dents > 0) p = dented(own, dents, p).xyz;
#endif
    mat4x3 m = matrixAt(at + PartPlace);
    vec3 world = m * vec4(p, 1.0);
#ifdef SMOOTHED
    // A wire thinner than a pixel would break into dots. It is drawn as wide as one, and by day as much paler before the sky.
    vec3 widened = vec3(0.0);
    float share = 1.0;
    if (rest.w < 0.0)
    {
        float pixel = max(0.5 * length(upward.xyz) * size.w * dot(world - eye.xyz, forward.xyz), 1e-4);
        share = min(-rest.w / pixel, 1.0);
        widened = normalize(mat3(m) * n) * max(pixel + rest.w, 0.0);
        world += widened;
    }
#endif
    // The same line for all passes, so that depths agree to the last bit.
    gl_Position = sight * vec4(world, 1.0);
#ifndef DEPTH
    place = world;
    facing = mat3(m) * n;
    uv = texel;
#ifdef JOINTS
    if (isJointed) uv = recolour(texel, int(rest.x) - 1);
    paint = normal.w;
#endif
    hue = colour * dataAt(at + PartTint);
#ifdef SMOOTHED
    const vec3 AIR = vec3(5.0, 6.0, 8.0);    // what turns the black of a wire into the colour of the sky
    hue.rgb = mix(hue.rgb, AIR, (1.0 - share) * (1.0 - sunlight.w));
#endif
    uint fade = entry >> 24;
    float kept = fade == 0u ? 2.0 : fade == 128u ? 0.0 : fade == 255u ? 1.25 : fade == 127u ? 1.375 : fade == 126u ? 1.4375 : fade < 128u ? float(fade) / 128.0 : -float(fade - 128u) / 128.0;
    more = vec4(rest.y - 1.0, float(int(rest.z) & 1), kept, floor(dot(m[3], vec3(1.0, 3.0, 7.0))));
#endif
#ifdef MOTION
    now = viewStill * vec4(world, 1.0);
    vec3 past = world;
#ifndef JOINTS
    if (lens.z > 0.0) past = matrixAt(at + PartPlaceBefore) * vec4(position, 1.0);
#else
    if (lens.z > 0.0)
    {
        if (isJointed) resting = skin(int(rest.x) - 1 + JointPlaceBefore) * vec4(resting, 1.0);
        if (dents > 0) resting = dented(own, dents, resting).xyz;
        past = matrixAt(at + PartPlaceBefore) * vec4(resting, 1.0);
    }
#endif
#ifdef SMOOTHED
    if (lens.z > 0.0) past += widened;
#endif
    before = viewBefore * vec4(past, 1.0);
#endif
}
