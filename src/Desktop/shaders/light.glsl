#include shadow.glsl

// A shader for pictures without one of these knows it in advance.
#ifndef HAS_SUN
#define HAS_SUN (sun.w > 0.0)
#endif
#ifndef HAS_LAMPS
#define HAS_LAMPS (lamps.z > 0.0)
#endif
#ifndef HAS_DISTANT_LAMPS
#define HAS_DISTANT_LAMPS (sunlight.w > 0.0 && lampPlan.z > 0.0)
#endif

uniform samplerCube streetProbe, roofProbe;
uniform sampler2DArrayShadow lampShadow;
uniform sampler2D lampPlanMap;

/// The surroundings were looked at from one place, and their picture holds how far away everything is.
/// So a look from elsewhere can be bent toward what it meets, in a street as in a hall.
vec3 fromPlace(vec3 p, vec3 way)
{
    vec3 off = p - streetPlace.xyz, to = off + way * 12.0;
    for (int i = 0; i < TIMES(2); i++)
    {
        // Rough distances: exact ones would tear the picture at every edge.
        vec3 hit = normalize(to) * textureLod(streetProbe, to, 3.5).a;
        to = off + way * clamp(dot(hit - off, way), 0.5, 150.0);
    }
    return to;
}

/// What a surface sees that way. met: the way to it in the picture of the street.
vec3 aroundFor(vec3 way, vec3 met, float blur, float high)
{
#ifdef PLAIN
    return mix(skyHorizon.rgb * (0.75 + 0.25 * way.y), skyAbove.rgb, clamp(way.y, 0.0, 1.0));
#else
    // So blurred a look need not be bent.
    vec3 light = textureLod(streetProbe, blur < 3.5 ? met : way, blur).rgb;
    if (high > 0.0) light = mix(light, textureLod(roofProbe, way, blur).rgb, high);
    // An eye gets used to the colour of a place: yellow walls still warm the ground before them, but don't dye the whole square.
    // Least of all does it see the green of lawns and trees on a pavement in the shade.
    float matt = smoothstep(2.0, PROBE_MATT, blur);
    light.g = mix(light.g, min(light.g, mix(min(light.r, light.b), max(light.r, light.b), 0.75)), matt);
    return mix(light, vec3(luminance(light)), matt * 0.45);
#endif
}

vec3 around(vec3 p, vec3 way, float blur, float high) { return aroundFor(way, blur < 3.5 ? fromPlace(p, way) : way, blur, high); }

/// Between the street's surroundings and those above the roofs.
float heightOf(vec3 p) { return smoothstep(3.0, 26.0, p.y - streetPlace.w); }

/// How much more a surface mirrors at a flat angle. Rounding can push the cosine above 1, and a power of less than nothing is no number: one such pixel grows into a white sun.
float grazing(float cosine)
{
    float x = clamp(1.0 - cosine, 0.0, 1.0), x2 = x * x;
    return x2 * x2 * x;
}

/// What a smooth surface adds for a lamp that a white wall would answer with 1. Low light on a road shines, since every surface mirrors at a flat angle.
vec3 highlight(vec3 n, vec3 toEye, vec3 toLight, float rough, vec3 mirror)
{
    vec3 h = normalize(toEye + toLight);
    float a = max(rough * rough, 0.004), nh = max(dot(n, h), 0.0), ne = abs(dot(n, toEye)) + 1e-3, nl = max(dot(n, toLight), 1e-3);
    float d = nh * nh * (a * a - 1.0) + 1.0, seen = 0.5 / (nl * mix(ne, 1.0, a) + ne * mix(nl, 1.0, a));
    vec3 share = mirror + (1.0 - mirror) * grazing(dot(toLight, h)) * (1.0 - 0.7 * rough);
    return min(a * a / (d * d) * seen, 60.0) * share;
}

/// What the highlight of the sun on a road tends to, where a white wall answers with 1.
const float BRIGHTEST_GLEAM = 0.3;

/// Value by value, four in each of the frame's data.
float cellAt(int index) { return dataAt(int(lamps.y) + (index >> 2))[index & 3]; }

/// Where the lamps are listed that reach a place of the view, and in the lowest byte how many they are.
int cellOf(float distance, vec2 pixel)
{
    int slice = int(clamp(log2(distance / 2.0) * 3.4, 0.0, 23.0));
    ivec2 tile = ivec2(clamp(pixel, 0.0, 0.9999) * vec2(16.0, 9.0));
    return int(cellAt((slice * 9 + tile.y) * 16 + tile.x));
}

/// How much of one lamp's light reaches a surface, shadows aside, and from which way.
float lampStrength(int lamp, vec3 p, Stuff s, out vec3 way, out vec4 colour, out vec2 off2)
{
    vec4 where = dataAt(lamp + LampPlace);
    way = where.xyz - p;
    float far2 = dot(way, way), edge = 1.0 - far2 / (where.w * where.w);
    // PERF: many lamps of a cell don't reach this place of it, and need not be read any further.
    if (edge <= 0.0) return 0.0;
    colour = dataAt(lamp + LampColour);
    off2 = vec2(far2 - way.y * way.y, way.y * way.y);
    way *= inversesqrt(far2);
    // A crown scatters light among its leaves, so none of them stands out from its neighbours. Tufts face up, and let enough through to look like the lawn round them.
    float across = dot(s.normal, way), crown = s.leaf * fadeOut(0.75, 0.95, s.normal.y);
    across = mix(max(across, 0.0), 0.35 + 0.25 * across, crown);
    float cone = colour.w <= -1.0 ? 1.0 : smoothstep(colour.w, mix(colour.w, 1.0, 0.55), dot(-way, dataAt(lamp + LampAim).xyz));
#ifdef PLAIN
    float near = edge / (far2 + 0.6);    // the reach is shorter here: up to three quarters of the way the light is the same
#else
    float near = edge * edge / (far2 + 0.6);
#endif
    // Eyes get used to a beam that is close: somebody before a head light is bright, but keeps his colours. A hedge right below a lamp would glare.
    if (colour.w > -1.0 || s.leaf > 0.0) near = min(near, mix(4.0, 1.0, s.leaf) / max(max(colour.r, max(colour.g, colour.b)), 0.01));
    return cone * near * across * (1.0 - 0.25 * crown + 0.15 * (s.leaf - crown));
}

// Weak machines draw streaks of light on asphalt alone, so most of their shaders need not reckon any.
#ifndef MATT
#define SHINES(s) true
#elif defined(RICH) || defined(FLAT)
#define SHINES(s) (s.normal.y >= 0.9)
#else
#define SHINES(s) false
#endif

/// Whether the surface belongs to somebody or something that moves, where that is known.
bool moves = false;

// What weak lamplight is multiplied by, and the light of which half is left: on walls, on the ground, where this shines, and on what moves.
#ifdef MATT
// No exposure follows here that would darken a bright street as a whole.
const vec2 WALL = vec2(1.6, 0.14), GROUND = vec2(0.9, 0.8), SHINE = vec2(1.6, 0.17), MOVING = SHINE;
const vec3 WARMTH = vec3(1.12, 1.08, 0.95);    // of the ground below lamps
const vec2 BEAM = vec2(1.3, 4.2);    // what walls and the ground keep of a head light
const float GAP = 0.3, POOL_BEGIN = 0.2, POOL = 2.4, GROUND_BEGIN = 0.7, GROUND_END = 0.95;
#else
// The ground answers to strong light, too, or what lies right below a lamp and halfway to the next would look the same.
const vec2 WALL = vec2(1.9, 0.3), GROUND = vec2(0.88, 4.0), SHINE = vec2(1.1, 0.27), MOVING = vec2(1.25, 0.5);
const vec3 WARMTH = vec3(1.22, 0.98, 0.62);    // grey asphalt takes it on less
const vec2 BEAM = vec2(0.75, 2.3);
const float GAP = 0.3, POOL_BEGIN = 0.15, POOL = 0.9, GROUND_BEGIN = 0.15, GROUND_END = 0.5;    // the sides of setts are ground
#endif

/// Whether a surface that faces up so much is ground, from 0 to 1.
float groundShare(float up) { return moves ? 0.0 : smoothstep(GROUND_BEGIN, GROUND_END, up); }

/// What the ground gets of a street lamp's light. off2: the squares of how far it is from the lamp's foot and below the lamp.
/// Shades keep the pools of lamps together: round a junction stand so many that without gaps between them it would be as light as by day.
float poolAt(vec2 off2, float ground)
{
    float half2 = max(0.5 * off2.y, 30.0);
    return half2 * half2 / (half2 * half2 + ground * off2.x * off2.x);
}

/// An eye gets used to the light of a lamp. Close to one a pale wall is bright, but not as by day, and what lies between two lamps can still be told apart.
/// To light above the limit it has no time to get used: that is a flash.
/// Street lamps are shaded toward the houses: their light makes pools on the ground, and no wall as bright as by day. People and cars stand out.
float adaption(vec3 light, float limit, float up, vec2 onGround, float gap)
{
    float strongest = max(light.r, max(light.g, light.b)), ground = groundShare(up);
    // The ground keeps less of weak light, so that the pools of lamps have darker gaps between them.
    float pool = mix(1.0, mix(gap, 1.0, smoothstep(POOL_BEGIN, POOL, strongest)), ground);
    vec2 eye = moves ? MOVING : mix(WALL, onGround, ground);
    return mix(1.0, eye.x * pool / (1.0 + min(strongest, limit) / eye.y), smoothstep(0.0, 0.7, sunlight.w));
}

/// gap: what the ground keeps of weak light.
vec3 asSeen(vec3 light, float up, float gap)
{
    // Where several lamps light the same ground it is no flash.
    const float FLASH = 5.0, FLASH_ON_GROUND = 20.0;
    return light * adaption(light, mix(FLASH, FLASH_ON_GROUND, groundShare(up)), up, GROUND, gap);
}

/// The ground as a lamp shows it: grey asphalt takes the warmth of the light, and pale paving is neither bleached nor dyed. Brick, whose red is as bright
/// as the red of pale paving, doesn't glow between grey stones.
vec3 inLamplight(vec3 matt, float up, vec3 warmth)
{
    float grey = luminance(matt), bright = max(grey, matt.r), pale = smoothstep(0.08, 0.3, bright), share = groundShare(up) * sunlight.w;
    vec3 tone = mix(warmth, vec3(1.15, 0.95, 0.69), pale);
    return mix(matt, vec3(grey), 0.45 * pale * share) * mix(vec3(1.0), tone / (0.78 + 3.9 * bright), share);
}

/// Light of street lamps far away, on the ground and on what stands lower than they do.
vec3 distantLamps(vec3 p, vec3 n, vec3 matt)
{
    vec2 uv = (p.xz - lampPlan.xy) * lampPlan.z;
    vec2 light = textureLod(lampPlanMap, uv, 0.0).rg;
#ifdef PLAIN
    const float BEGIN = DistantLampsBegin * PlainDistantLamps, END = DistantLampsEnd * PlainDistantLamps, ON_WALLS = 1.0, ON_GROUND = 1.0;
#else
    const float BEGIN = DistantLampsBegin, END = DistantLampsEnd, ON_WALLS = 1.8, ON_GROUND = 1.2;    // stand for the shine of near lamps
#endif
    float share = clamp((distance(p, eye.xyz) - BEGIN) / (END - BEGIN), 0.0, 1.0) * (1.0 - smoothstep(-1.0, 0.5, p.y - light.g)) * sunlight.w * sunlight.w;
    return asSeen(vec3(1.0, 0.7, 0.4) * light.r * (0.55 + 0.45 * n.y), n.y, GAP) * inLamplight(matt, n.y, WARMTH) * mix(ON_WALLS, ON_GROUND, groundShare(n.y)) * share;
}

/// Whether flat ground of a colour is grass, from 0 to 1: all else is greyer, or redder like sand and the bricks of a crossing.
float growth(vec3 matt)
{
    float most = max(matt.r, max(matt.g, matt.b)), least = min(matt.r, min(matt.g, matt.b));
    return smoothstep(0.35, 0.7, 1.0 - least / max(most, 1e-3)) * smoothstep(0.79, 0.87, matt.g / max(matt.r, 1e-3));
}

/// What is left at night of the light that comes from everywhere: walls fade into the dark above the lamps. Ground and roofs stay light enough to run over them.
float leftAtNight(vec3 p, vec3 n)
{
#ifdef MATT
    const float LEFT = 1.15;
#else
    const float LEFT = 1.05;
#endif
    if (moves) return 1.0;
    float high = heightOf(p), up = max(n.y, 0.0);
    return mix(1.0, mix(mix(0.85, LEFT, up * (1.0 - high)), 0.3, high * (1.0 - up)), sunlight.w);
}

/// A head light throws more light far than near: the road is brightest some steps before the car. The flatter light falls, the farther away it is.
/// There is an end to that, or the cars that wait at a junction would light all of it.
float evened(vec3 n, vec3 way)
{
    const float MOST = 7.0;
    float across = max(dot(n, way), 0.07);
    return n.y < 0.8 ? 1.0 : min(0.28 / (across * across), MOST);
}

vec3 lampLight(vec3 p, vec3 toEye, float distance, Stuff s, vec3 matt, vec3 mirror, float noise, vec2 pixel)
{
    vec3 light = vec3(0.0), beams = vec3(0.0), shine = vec3(0.0), way;
    vec4 colour;
    vec2 off2;
    int cell = cellOf(distance, pixel), at = cell >> 8, end = at + (cell & 255);
    vec3 n = s.normal;
    // What grows belongs to the ground where it faces up, as a lawn does, and no leaf of a crown.
    float up = s.leaf > 0.0 ? smoothstep(0.75, 0.95, n.y) : n.y, ground = groundShare(up);
#ifndef MATT
    // Most lamps stand low over the ground: with their whole relief, setts would be a pattern of light and black.
    if (s.leaf == 0.0) s.normal = normalize(mix(n, vec3(0.0, 1.0, 0.0), 0.8 * groundShare(n.y)));
#endif
#ifdef LAMP_MAPS
    // PERF: lamps with a shadow map come first in every cell and have a loop of their own, so the many others don't pay for the look into it.
    vec2 turn = vec2(cos(noise * 1.5707963), sin(noise * 1.5707963)) * 0.0022;
    for (; at < end; at++)
    {
        int map = int(cellAt(at)), lamp = int(lamps.x) + map * LampSize;
        if (map >= int(lamps.w)) break;
        float strength = lampStrength(lamp, p, s, way, colour, off2);
        if (strength <= 0.0) continue;
        vec4 q = lampSight[map] * vec4(p + s.normal * 0.05, 1.0);
        q.xyz /= q.w;
        float clear = texture(lampShadow, vec4(q.xy + turn * 0.4, map, q.z)) + texture(lampShadow, vec4(q.xy + vec2(-turn.y, turn.x) * 0.7, map, q.z))
            + texture(lampShadow, vec4(q.xy - turn, map, q.z)) + texture(lampShadow, vec4(q.xy + vec2(turn.y, -turn.x) * 1.3, map, q.z));
        // Walls and other lamps throw some light into the shadow.
        strength *= mix(1.0, clear * 0.25, fract(dataAt(lamp + LampAim).w) * 1.7);
        if (colour.w > BeamCone) beams = max(beams, colour.rgb * strength * evened(s.normal, way));
        else light += colour.rgb * strength * poolAt(off2, ground);
        shine += colour.rgb * strength * highlight(n, toEye, way, max(s.rough, 0.15), mirror);
    }
#endif
    for (; at < end; at++)
    {
        int lamp = int(lamps.x) + int(cellAt(at)) * LampSize;
        float strength = lampStrength(lamp, p, s, way, colour, off2);
        if (strength <= 0.0) continue;
        if (colour.w > BeamCone) beams = max(beams, colour.rgb * strength * evened(s.normal, way));
        else light += colour.rgb * strength * poolAt(off2, ground);
        if (SHINES(s)) shine += colour.rgb * strength * highlight(n, toEye, way, max(s.rough, 0.15), mirror);
    }
    // An eye that is used to the street lamps sees a beam all the same, as far as it reaches.
    vec3 seen = asSeen(light, up, GAP) * inLamplight(matt, up, WARMTH)
        + mix(BEAM.x, BEAM.y, ground) * asSeen(beams, up, sqrt(GAP)) * inLamplight(matt, up, vec3(1.0));
    // Who is used to the lamp is used to its shine, too: without that, hair and dark stones right below one would be grey.
    return seen + shine * adaption(light + shine, 50.0, up, SHINE, GAP) * (1.0 - s.leaf);
}

/// Wide ground is lit by the blue of the sky here and by the glow of a front, a cloud or dry grass there. From 0 for cool patches to 1 for warm ones.
float patches(vec3 p)
{
    vec2 q = p.xz * 0.21 + 0.8 * sin(p.zx * 0.13);
    return 0.5 + 0.25 * (sin(q.x + 1.7) + sin(q.y * 1.3 - 0.6 * q.x));
}

/// Nobody sees the moon's blue on what a lamp lights. With it, warm streets would be grey.
vec3 moonBeside(vec3 p, vec3 lamplight, vec3 matt, vec3 n)
{
#ifdef MATT
    const float OUTSHONE = 0.2;
    const vec3 ON_GROUND = vec3(0.55), COOL = vec3(0.80, 1.02, 1.18), WARM = vec3(1.75, 1.55, 1.02);    // no exposure follows here
#else
    const float OUTSHONE = 0.5;
    const vec3 ON_GROUND = vec3(0.64, 0.76, 0.88), COOL = vec3(1.5, 1.95, 2.35), WARM = vec3(2.3, 2.45, 2.0);
#endif
    // Among lamps the haze over the roofs glows, and takes the ice from the pavements. Where none reaches, the night stays blue.
    float grey = luminance(matt), share = luminance(lamplight) / (grey + 0.02), level = smoothstep(0.3, 0.9, n.y) * (moves ? 0.0 : 1.0);
    float town = smoothstep(0.0, 0.03, share) * level;
    vec3 haze = mix(vec3(1.0), vec3(1.10, 0.98, 0.86), town) * mix(vec3(1.0), ON_GROUND, groundShare(n.y));
    // Out there the blue would take all colour from dry grass and make it look dead.
    float grown = (level - town) * growth(matt);
    vec3 seen = max(mix(vec3(grey), matt, 1.0 + 0.5 * grown), 0.0);
    haze *= mix(vec3(1.0), mix(COOL, WARM, patches(p)), grown);
    return moonlit(seen, n) * haze * (1.0 - 0.8 * smoothstep(0.05, OUTSHONE, share));
}

/// Walls can't throw back more light than falls on them. Without this limit a white wall right beside the cube map would light itself, until all is white.
vec3 thrownBack(vec3 light)
{
    float most = luminance(max(sunlight.rgb, skyAbove.rgb)) * 0.8;
    return light * mix(min(1.0, most / max(luminance(light), 1e-4)), 1.0, smoothstep(0.3, 1.0, sunlight.w));
}

/// An eye sees well into the shade of a house, and its colours too. While the sun stands low, whole streets lie in it: what faces up there sees the cool
/// sky, what faces the sun's side its warm glow.
vec3 shadeTone(vec3 p, vec3 n)
{
#ifdef PLAIN
    return vec3(1.0);    // light without reflections is brighter there already
#else
    float low = fadeOut(0.4, 0.95, sun.y), sunward = 0.5 + 0.5 * dot(n.xz, sun.xz) * inversesqrt(dot(sun.xz, sun.xz) + 1e-4);
    vec3 aside = mix(vec3(1.05, 1.08, 1.25), vec3(1.42, 1.22, 1.02), sunward);
    return mix(vec3(1.0), mix(vec3(1.29, 1.33, 1.43), mix(aside, mix(vec3(1.10, 1.17, 1.27), vec3(1.50, 1.34, 1.16), patches(p)), clamp(n.y, 0.0, 1.0)), low), 1.0 - sunlight.w);
#endif
}

vec3 lit(vec3 p, vec3 toEye, float distance, Stuff s, float open, float noise, vec2 pixel)
{
    vec3 n = s.normal;
    vec3 mirror = mix(vec3(0.04), s.colour, s.metal), matt = s.colour * (1.0 - s.metal);
    float rim = grazing(dot(n, toEye));

    float high = heightOf(p);
#ifdef PLAIN
    const float THROWN_BACK = 3.1;
#else
    const float THROWN_BACK = 2.5;
#endif
    // Night lives from contrast. By day light that was thrown back more than once, which the cube maps lack, keeps shade from going black.
    // While the evening sky still glows, open land has more of it than a street has.
    float night = leftAtNight(p, n), dusk = smoothstep(0.0, 0.08, luminance(skyHorizon.rgb) - 0.105 * sunlight.w) * smoothstep(0.75, 0.95, n.y) * growth(matt);
    float fill = open * night * mix(THROWN_BACK, 0.45 + 0.9 * dusk, smoothstep(0.3, 1.0, sunlight.w));
    vec3 sum = matt * thrownBack(around(p, n, PROBE_MATT, high) * fill) * shadeTone(p, n);
    vec3 back = reflect(-toEye, n);
    // By day a puddle and its damp rim show an even, pale sky. The colour of a house in them, without the house, would look like rust,
    // and a cloud or pure blue like a smear of paint.
    float level = smoothstep(0.95, 0.99, n.y) * (1.0 - s.metal) * (1.0 - s.coat) * dryness();
    float wet = fadeOut(0.3, 0.5, s.rough) * level, damp = fadeOut(0.42, 0.6, s.rough) * level;
    back = normalize(back + vec3(0.0, 0.3 * wet, 0.0));
    vec3 glance = mirror + (max(vec3((1.0 - s.rough) * (1.0 - s.rough)), mirror) - mirror) * rim;
    // What stands low mirrors the road in its own shadow, which the cube maps know nothing of.
    glance = max(glance * (1.0 - 0.5 * wet), vec3(0.16 * wet * fadeOut(0.1, 0.35, s.rough)));
    glance *= (1.0 - 0.85 * clamp(-3.0 * back.y, 0.0, 1.0) * clamp(1.0 - (p.y - streetPlace.w) / 0.8, 0.0, 1.0));
#ifdef PLAIN
    vec3 met = back;
#else
    vec3 met = fromPlace(p, back);
#endif
    vec3 mirrored = aroundFor(back, met, sqrt(s.rough) * PROBE_MATT, high);
    sum += glance * mix(mirrored, mix(skyAbove.rgb, vec3(luminance(skyAbove.rgb)), 0.75), 0.9 * wet) * open * open;
    if (s.leaf > 0.0 || s.coat > 0.0)
    {
        // PERF: nothing is both a leaf and varnished, so one look is enough for the light behind it and for what it mirrors.
        bool isLeaf = s.leaf > 0.0;
        vec3 seen = aroundFor(isLeaf ? -n : back, met, isLeaf ? PROBE_MATT : 0.5, high);
        if (isLeaf) sum += matt * thrownBack(seen * fill) * 0.35;
        else sum = mix(sum, seen, s.coat * (0.05 + 0.95 * rim) * open * open);
    }

    float across = dot(n, sunFrom.xyz);
    if (HAS_SUN && (across > 0.0 || s.leaf > 0.0))
    {
        float clear = softSun(p, across > 0.0 ? n : -n, noise);
        vec3 light = sunlight.rgb * clear;
        // On a road and in its puddles the sun is a soft gleam, and no hole of white, however low it stands.
        vec3 gleam = highlight(n, toEye, sunFrom.xyz, max(s.rough, 0.12), mirror);
        gleam *= (1.0 - level * mix(0.55, 0.92, damp)) / (1.0 + level * luminance(gleam) / BRIGHTEST_GLEAM);
        sum += light * max(across, 0.0) * (matt + gleam);
        if (s.coat > 0.0) sum += light * max(across, 0.0) * s.coat * highlight(n, toEye, sunFrom.xyz, 0.1, vec3(0.04));
        // Leaves let light through, greener than they throw it back.
        if (s.leaf > 0.0) sum += light * s.leaf * s.colour * vec3(0.9, 1.0, 0.35) * (0.22 * max(-across, 0.0) + 0.5 * pow(max(dot(-toEye, sunFrom.xyz), 0.0), 6.0) + 0.08);
    }
    vec3 lamplight = HAS_LAMPS ? lampLight(p, toEye, distance, s, matt, mirror, noise, pixel) : vec3(0.0);
    // Few lamps throw shadows, yet what stands below one keeps its light from the ground at its foot.
    lamplight *= mix(1.0, open, 0.6);
    // Leaves shine in the moon, or hedges and crowns would be black holes. Tufts, which face up, are as dark as the lawn round them.
    sum += lamplight + moonBeside(p, lamplight, matt, n) * (1.0 + 0.9 * s.leaf * fadeOut(0.75, 0.95, n.y)) * night * open;
    return sum + s.colour * s.glow * s.glow * 9.0;
}
