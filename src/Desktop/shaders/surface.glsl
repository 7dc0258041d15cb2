uniform sampler2D colourMap, normalMap, surfaceMap, glowMap, noiseMap;
uniform vec4 base;       // colour; its fourth number is the share of opacity below which there is a hole, 0 for none
uniform vec4 traits;     // roughness, metal, varnish, whether it has bumps
uniform vec4 habits;     // rooms across and up, its kind (see ShaderConstants.cs)
uniform vec4 shining;    // own light, and whether a picture says where

#ifdef JOINTS
uniform vec4 firstPaint, secondPaint;    // colour, roughness
flat in float paint;     // 1 for the first, -1 for the second, 0 where the surface is bare
#endif

#ifndef KIND
#define KIND 0.0         // the kind of ground that is weathered here: one, habits.z for any, 0 for none
#endif

in vec3 place, facing;
in vec2 uv;
in vec4 hue;
flat in vec4 more;

#ifdef DENTS
#include dents.glsl
in vec4 metal;        // the place before any blow, in the thing's own space, and the number of dents
flat in int thing;    // where its data are
#endif

// Most surfaces are a colour and what it is made of. All else would cost time even where nothing comes of it, so each variant of the
// shader has only its own features: see SurfaceShaders.cs.
struct Stuff { vec3 colour, normal; float rough, metal, coat, leaf, glow; };

/// The ways in the world along which a picture's u and v grow, from how place and uv change across the screen.
/// No tangents need to be stored. The usual formula assumes right-handed space; its last sign keeps it right here, and in the mirrored views of cube maps.
void axes(vec3 n, out vec3 right, out vec3 down)
{
    vec3 px = dFdx(place), py = dFdy(place);
    vec2 ux = dFdx(uv), uy = dFdy(uv);
    vec3 a = cross(py, n), b = cross(n, px);
    right = a * ux.x + b * uy.x;
    down = a * ux.y + b * uy.y;
    float scale = inversesqrt(max(max(dot(right, right), dot(down, down)), 1e-20)) * (dot(px, a) < 0.0 ? -1.0 : 1.0);
    right *= scale;
    down *= scale;
}

const float ROAD_TILE = 8.0;    // metres that a road's picture covers

float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }

/// Two random numbers from 0 to 1 that belong to a cell of a grid.
vec2 lotsOf(vec2 cell) { return vec2(hash(mod(cell, 311.0)), hash(mod(cell.yx, 283.0) + 7.0)); }

/// Whether later pictures even out the grains of what is half gone. Elsewhere it has a clean edge instead.
#if defined(SMOOTHED) && !defined(MATT)
const bool EVENS_OUT = true;
#else
const bool EVENS_OUT = false;
#endif

/// How much is left of an awning: nothing up to whom the eye follows, however wide it is. One that went only in part would lie across the whole picture.
/// What he stands on stays, and all that lies deeper, unless the eye is below it.
float awningLeft(vec3 to)
{
    const float EDGE = 0.4, UNDERFOOT = 0.2;    // metres in which it is whole again
    const vec2 BELOW = vec2(-1.2, -0.7);    // metres from the height of the eye at which it is a roof to look down on, and at which it hangs
    float behind = smoothstep(awnings.x - EDGE, awnings.x, dot(to, forward.xyz));
    float bears = fadeOut(BELOW.x, BELOW.y, to.y) * fadeOut(followed.y - UNDERFOOT, followed.y, place.y);
    return max(max(behind, smoothstep(awnings.y - 1.0, awnings.y, length(to))), bears);
}

const float LEAST_UP = 0.7;    // the least upward part of the normal of what one can stand on

/// How much is left of what gives way: nothing right before whom the eye follows, all beside him and behind him, and little of what hangs over the eye.
/// The floor below him never hides him, not even from a camera in a wall beside a flat roof.
/// Even a few grains before him would show as streaks that run over his back.
float besideFollowed()
{
    const float CLEAR = 1.15;    // radii of whom it follows; a wide rim would look like dust
    const vec2 LEGS = vec2(-0.6, -0.3);    // how far below his middle, in radii, he may and may not be veiled
    float veil = more.z == 1.375 ? 0.0 : EVENS_OUT ? 0.4 : 1.0;
    const vec2 TOUCHES = vec2(0.1, 0.3);    // how far before his middle, in radii, is what he leans against, which stays, and what hides him
    const float LEAST = 0.15;   // fewer pixels than this share would look like dirt on the lens
    if (facing.y > LEAST_UP && place.y < followed.y) return 1.0;
    // A hole in a wall that does not hide him would only show how hollow the house is.
    if (awnings.w > 0.0 && more.z == 1.375 && habits.z >= KindFacade) return 1.0;
    const vec2 CUT = vec2(0.7, 0.9), CUT_OVERHEAD = vec2(GapOverhead - 0.5, GapOverhead);    // metres from the eye at which nothing and all is left
    vec3 way = followed.xyz - eye.xyz, to = place - eye.xyz;
    float share = dot(to, way) / dot(way, way);
    float aside = distance(to, way * share) / (followed.w * max(share, 0.05));
    // What stands upright before the eye would lose its upper half alone.
    float hangs = max(smoothstep(0.15, 0.4, abs(facing.y)), smoothstep(0.3, 0.6, to.y / length(to)));
    vec2 cut = mix(CUT, CUT_OVERHEAD, hangs * smoothstep(-0.5, 0.2, to.y));
    // A hedge before his legs stays as a veil: a hole in it down to the ground would look like the light of a torch.
    float high = (eye.y + to.y / max(share, 0.05) - followed.y) / followed.w;
    float left = max(max(smoothstep(CLEAR, GapAside, aside), fadeOut(TOUCHES.x, TOUCHES.y, (1.0 - share) * length(way) / followed.w)), veil * fadeOut(LEGS.x, LEGS.y, high))
        * smoothstep(cut.x, cut.y, length(to));
    if (more.z == 1.4375) left = min(left, awningLeft(to));
    return (left - LEAST) / (1.0 - LEAST);
}

/// How far ahead a place is, in ways to whom the eye follows. Heights don't count, so that walls end upright.
float partOfWay()
{
    vec2 way = followed.xz - eye.xz;
    return dot(place.xz - eye.xz, way) / max(dot(way, way), 0.01);
}

/// Whether something is fixed to the wall that has gone, such as a flower box or the roof of a porch, and would float in the air, or is a wall in that house
/// right beside the view.
/// What he stands on stays.
bool isWithFront()
{
    const vec2 TRIM = vec2(-0.1, 0.6);    // metres from the wall
    const float PORCH = 2.6;    // the same for what hangs over his head
    const float REACH = 9.0, UNDERFOOT = 0.05, ROOM = 1.5;    // in ways to him, up to which nothing of the house is left
    float off = dot(front.xyz, place) + front.w;
    float most = habits.z < KindFacade && place.y > followed.y + followed.w ? PORCH : TRIM.y;
    if (front.xyz == vec3(0.0) || off > most || facing.y > LEAST_UP && place.y < awnings.z + UNDERFOOT) return false;
    return partOfWay() < ROOM || off > TRIM.x && distance(place, followed.xyz) < REACH;
}

/// Below what share of itself a surface is dropped at this pixel.
float edgeLot() { return EVENS_OUT ? grain(gl_FragCoord.xy) : 0.5; }

/// Drops a part of the pixels of what is just appearing, fading or replaced by a simpler form. The mean of many pictures makes it see-through.
void fade()
{
    float lot = grain(gl_FragCoord.xy);
    if (hue.a < 1.0 && habits.z > KindRoad && fract(lot + 0.37) >= hue.a) discard;
#ifndef LASTING
    if (abs(more.z) >= 1.5) return;
    float rim = edgeLot();
    if (more.z == 1.375 && isWithFront()) discard;
    if (more.z == 0.0 || more.z == 1.375 || more.z == 1.4375 ? rim >= besideFollowed()
        : more.z == 1.25 ? lot >= min(besideFollowed(), FaintShare) : more.z < 0.0 ? lot < -more.z : lot >= more.z) discard;
#endif
}

#ifdef FACADE
#include rooms.glsl
#endif

/// Nothing keeps the eye out of a crown, so its leaves give way before the front of the picture would cut them.
/// Many are painted on one flat card, which would show as a spike from its side.
void thinOut()
{
    const float GONE = 0.7, WHOLE = 2.2;    // metres from the eye
    float left = smoothstep(GONE, WHOLE, distance(place, eye.xyz));
#ifdef SMOOTHED
    // Cosine between the look and what the card faces. It goes leaf by leaf: all at once they would hang beside the crown as a half-transparent clump.
    const float SIDEWAYS = 0.45, LEAVES = 0.14;
    if (base.a > 0.0)
    {
        float turned = abs(dot(normalize(cross(dFdx(place), dFdy(place))), normalize(eye.xyz - place)));
        if (turned < SIDEWAYS + LEAVES * (abs(fract(uv.x * 7.0) - 0.5) + abs(fract(uv.y * 6.0) - 0.5) - 0.5)) discard;
    }
#endif
    if (edgeLot() >= left) discard;
}

/// Crowns are coarse blobs. Leaves are drawn into their colour and bumps, and bitten out of their outline; single ones show from near.
void leaves(inout Stuff s)
{
    vec3 p = place * 0.8;
    float away = dot(place - eye.xyz, forward.xyz), level = log2(1.0 + 0.1 * away), near = clamp(1.4 - away * 0.07, 0.0, 1.0);
    vec3 a = textureLod(noiseMap, p.xy, level).rgb + textureLod(noiseMap, p.zy + 0.37, level).rgb + textureLod(noiseMap, p.xz + 0.71, level).rgb - 1.5;
    float fine = textureLod(noiseMap, vec2(p.x + p.z, p.y) * 2.3, level + 1.2).a;
    // Seen along the axis that the crown faces most, so no leaf is drawn out.
    vec3 side = abs(s.normal);
    vec2 q = side.x > max(side.y, side.z) ? p.zy : side.y > side.z ? p.xz : p.xy;
    vec3 leaf = textureLod(noiseMap, q * 4.1 + a.xy * 0.1, max(level - 0.5, 0.0)).rgb - 0.5;
    if (dot(s.normal, normalize(eye.xyz - place)) < (fine - 0.35 + leaf.x * near * 0.7) * 0.6) discard;
    s.normal = normalize(s.normal + a * 0.6 + leaf * near * 0.75);
    s.colour *= mix(0.6, 1.25, smoothstep(-0.3, 0.35, a.x + fine - 0.5 + leaf.y * near * 0.55));
}

/// Light and dark grains of the ground, from -1 to 1. Twice as far away they are twice as large, so that it never looks smeared.
float grit(vec2 p, float size, float away)
{
    const float NEAREST = 3.0;
    vec2 q = p / (size * exp2(floor(max(log2(away / NEAREST) + texture(noiseMap, p * 0.9).r - 0.5, 0.0))));
    return hash(mod(floor(q), 311.0)) + hash(mod(floor(mat2(0.8, 0.6, -0.6, 0.8) * q * 1.3), 283.0)) - 1.0;
}

/// Metres to the next crack of a road. Cracks run the same way, so many metres apart, and waver as a noise does, of which a tile has so many metres.
float toCrack(vec2 p, vec2 way, float apart, float tile, float step)
{
    const float WAVER = 0.16;    // in tiles; with more of it they would close to rings, which nobody takes for cracks
    vec3 off = WAVER * tile * vec3(texture(noiseMap, p / tile).b, texture(noiseMap, (p + vec2(step, 0.0)) / tile).b, texture(noiseMap, (p + vec2(0.0, step)) / tile).b);
    return abs(fract((dot(p, way) + off.x) / apart) - 0.5) * apart / max(length(way + (off.yz - off.x) / step), 0.5);
}

/// The plate of broken ground at a place: how far it is to the next joint, in sizes of a plate, and a number of its own.
vec2 plateAt(vec2 p)
{
    float first = 9.0, second = 9.0, own = 0.0;
    for (int i = 0; i < TIMES(9); i++)
    {
        vec2 cell = floor(p) + vec2(i % 3 - 1, i / 3 - 1), lot = lotsOf(cell);
        float away = distance(p, cell + lot);
        if (away < first) own = lot.x;
        second = min(second, max(first, away));
        first = min(first, away);
    }
    return vec2(second - first, own);
}

/// Tar is smooth, but at night it must not shine white below the lamps.
float roughOfTar(float road) { return mix(0.38, max(road, 0.55), sunlight.w); }

/// Old asphalt cracks and at last breaks into plates. Tar seals the widest cracks. age: from 0 to 1.
void crack(vec2 p, float away, float age, vec4 near, vec4 ragged, inout Stuff s)
{
    const float PLATE = 0.27;    // metres
#ifndef FLAT
    float broken = smoothstep(0.73, 0.84, texture(noiseMap, p * 0.033 + 0.31).g + 0.55 * (near.r - 0.5) + 0.06 * age) * fadeOut(14.0, 40.0, away);
    if (broken > 0.0)
    {
        vec2 plate = plateAt(p / PLATE + 0.9 * ragged.rg + 0.8 * near.rg);
        s.colour *= mix(1.0, 0.82 + 0.34 * plate.y, broken) * (1.0 - 0.55 * broken * fadeOut(0.03, 0.09 + 0.008 * away, plate.x - 0.05 * ragged.b));
    }
    float hair = smoothstep(0.62, 0.70, near.b + 0.16 * age) * fadeOut(12.0, 35.0, away);
    if (hair > 0.0) s.colour *= 1.0 - 0.65 * hair * fadeOut(0.007, 0.018 + 0.0012 * away, toCrack(p, vec2(0.37, 0.93), 2.3, 7.0, 0.1));
#endif
    float sealed = smoothstep(0.60, 0.62, near.a + 0.1 * age);
    if (sealed <= 0.0) return;
    float width = 0.02 + 0.03 * ragged.b;
    float tar = sealed * fadeOut(width, width + 0.012 + 0.001 * away, toCrack(p, vec2(0.81, -0.59), 7.3, 23.0, 0.25));
    s.colour *= 1.0 - 0.6 * tar;
    s.rough = mix(s.rough, roughOfTar(s.rough), tar);
}

/// Metres to the rim of a hole that was filled by hand, below 0 inside, and a number of its own.
vec2 toFilledHole(vec2 p, vec4 ragged)
{
    const float APART = 4.1;    // metres
    vec2 q = p / APART, root = floor(q), lot = lotsOf(root);
    if (fract(lot.y * 41.0) > 0.5) return vec2(9.0, 0.0);
    float turn = 6.2831853 * fract(lot.x * 17.0);
    vec2 to = (q - root - 0.3 - 0.4 * lot) * APART, along = vec2(cos(turn), sin(turn));
    vec2 rim = abs(vec2(dot(to, along), dot(to, vec2(-along.y, along.x)))) - mix(vec2(0.2), vec2(1.0, 0.6), lot);
    return vec2(length(max(rim, 0.0)) + min(max(rim.x, rim.y), 0.0) - 0.16 + 0.25 * (ragged.b - 0.5), lot.x);
}

/// Leaves lie about on a road where the wind has left them, but not on the quays in the south-east, which have no trees.
void strewLeaves(vec2 p, float away, inout Stuff s)
{
    const float CELL = 0.27, MOST = 0.3;    // metres, and the share of cells with a leaf where most of them lie
    const vec2 SIZE = vec2(0.065, 0.032);
    vec2 q = p / CELL, root = floor(q), lot = lotsOf(root);
    float rank = fract(lot.x * 61.0) / MOST;
    if (rank > 1.0 || rank > smoothstep(0.58, 0.78, texture(noiseMap, p * 0.041 + 0.6).b) * fadeOut(300.0, 700.0, p.x - p.y)) return;
    float turn = 6.2831853 * fract(lot.y * 23.0);
    vec2 to = (q - root - 0.25 - 0.5 * lot) * CELL, along = vec2(cos(turn), sin(turn)), at = vec2(dot(to, along), dot(to, vec2(-along.y, along.x))) / SIZE;
    if (abs(at.y) > 1.0 - at.x * at.x) return;
    vec3 leaf = lot.y > 0.7 ? vec3(0.12, 0.15, 0.04) : mix(vec3(0.30, 0.17, 0.04), vec3(0.20, 0.065, 0.025), lot.x);
    s.colour = mix(s.colour, leaf, fadeOut(12.0, 30.0, away));
}

/// The sun dries the ground up to the deepest hollows. Wide damp patches would look like shade in the sun, and in the shade, where they mirror the sky, like sun.
float dried(float hollow) { return hollow - 0.12 * dryness(); }

/// Damp ground is darker and smoother, and water lies level in its hollows.
void soak(vec3 ground, float damp, float water, inout Stuff s)
{
    s.colour *= 1.0 - mix(0.2, 0.29, sunlight.w) * damp - mix(0.22, 0.08, sunlight.w) * water;
    // At night a smooth puddle would mirror nothing but the black sky between the lamps.
    s.rough = mix(mix(s.rough, 0.4, damp), mix(0.06, 0.3, sunlight.w), water);
    s.normal = normalize(mix(s.normal, ground, 0.45 * damp + 0.53 * water));
}

/// Leaves only a share of the details that a plain surface has got.
void recede(Stuff plain, float share, inout Stuff s)
{
    s.colour = mix(plain.colour, s.colour, share);
    s.rough = mix(plain.rough, s.rough, share);
    s.normal = normalize(mix(plain.normal, s.normal, share));
}

/// No stretch of a road has the grey of the next one. Stones show in it, it cracks and is mended, and water stands in its hollows.
void weather(vec3 ground, bool isNew, inout Stuff s)
{
    const float WIDEST_MEND = 2.55;    // metres, as in MarkModeller.cs
#ifdef FLAT
    const float REACH = 26.0;    // weak machines draw these for all
#else
    const float REACH = 70.0;
#endif
    vec2 p = place.xz;
    vec4 wide = texture(noiseMap, p * 0.013), near = texture(noiseMap, p.yx * 0.061);
    // What was laid anew has no hollows: a puddle would end at its straight edge, where the road slopes.
    float hollow = dried(mix(wide.a, near.b, 0.4)), level = isNew ? 0.0 : smoothstep(0.994, 0.999, ground.y), away = distance(place, eye.xyz);
    float damp = smoothstep(0.60, 0.72, hollow) * level, water = smoothstep(0.715, 0.745, hollow) * level;
    s.colour *= mix(vec3(0.66, 0.68, 0.72), vec3(1.34, 1.28, 1.18), smoothstep(0.30, 0.70, mix(wide.r, near.g, 0.45)));
    // Below the lamps the darkest roads would look as if none of them shone there.
    s.colour *= 1.0 + 0.55 * sunlight.w;
    s.colour *= 1.0 + 0.4 * grit(p, 0.014, away) * fadeOut(12.0, 50.0, away);
    if (away < REACH)
    {
        Stuff plain = s;
        vec4 ragged = texture(noiseMap, p * 0.31);
        float stone = hash(mod(floor(p / 0.026), 311.0));
        s.colour *= 1.0 + (0.55 * step(0.95, stone) - 0.35 * step(stone, 0.06)) * fadeOut(5.0, 16.0, away);
        // The city grew from the old town and its docks to the north, so there it has the newest streets. Even they have been dug up and mended.
        float age = mix(0.35, 1.0, smoothstep(-100.0, 550.0, 800.0 * (wide.b - 0.5) - p.y));
        // The joints of what was laid anew are sealed, and it has fewer cracks.
        vec2 hole = isNew ? vec2(hue.a * WIDEST_MEND - abs(uv.x) + 0.02 * ragged.b, 0.0) : toFilledHole(p, ragged);
        float filled = isNew ? 0.0 : fadeOut(-0.01, 0.01 + 0.001 * away, hole.x), rim = fadeOut(0.015, 0.03 + 0.001 * away, abs(hole.x));
        if (filled < 1.0) crack(p, away, age, near, ragged, s);
        if (isNew) s.colour = mix(plain.colour, s.colour, smoothstep(0.05, 0.45, hue.g));    // the paler, the older
        // Wheels polish a lane that was laid anew on both sides of its middle, and oil drips between them.
        float aside = abs(uv.x), lane = isNew ? smoothstep(1.1, 1.4, hue.a * WIDEST_MEND) * (0.6 + 0.8 * near.a) : 0.0;
        s.colour *= 1.0 - lane * (0.34 * fadeOut(0.05, 0.30, abs(aside - 0.80)) + 0.12 * fadeOut(0.02, 0.25, aside));
        s.colour *= mix(1.0, 0.45 + 0.2 * hole.y, filled) * (1.0 - 0.55 * rim) * (1.0 + 0.3 * fadeOut(0.03, 0.3, hole.x) * (1.0 - filled));
        s.rough = mix(s.rough, roughOfTar(s.rough), max(0.4 * filled, rim));
        if (away < 30.0) strewLeaves(p, away, s);
        recede(plain, fadeOut(0.5 * REACH, REACH, away), s);
    }
    soak(ground, damp, water, s);
}

/// The tone of a single slab or sett. Some come from another quarry, and where the ground was open a whole field of them was laid anew.
vec3 stoneAt(vec2 texel, float away)
{
    const float WIDEST_PICTURE = 6.0;    // metres that a picture with stones covers; the bays of concrete in a wider one stay as they are
    const vec2 SLABS = vec2(6.0, 8.0), SETTS = vec2(16.0, 20.0);    // in a picture. Their rows take turns to begin with half a stone
    const vec3 RED = vec3(1.08, 0.94, 0.86), BLUE = vec3(0.80, 0.85, 0.93);
    if (length(dFdx(place.xz)) > WIDEST_PICTURE * length(dFdx(texel))) return vec3(1.0);
    bool isSlab = KIND == KindFlags;
    vec2 stone = texel * (isSlab ? SLABS : SETTS);
    stone.x += 0.5 * mod(floor(stone.y) + (isSlab ? 1.0 : 0.0), 2.0);
    stone = floor(stone);
    vec2 lot = lotsOf(stone);
    float relaid = texture(noiseMap, stone * (isSlab ? 0.043 : 0.0063)).b + 0.1 * (lot.y - 0.5), other = fract(lot.x * 47.0);
    vec3 tone = vec3(0.86 + 0.28 * lot.x) * (other < 0.1 ? RED : other > 0.9 ? BLUE : vec3(1.0));
    return mix(vec3(1.0), tone, fadeOut(15.0, 45.0, away)) * (relaid > 0.60 ? vec3(1.15, 1.12, 1.07) : relaid < 0.40 ? vec3(0.82, 0.84, 0.88) : vec3(1.0));
}

/// Slabs, setts and concrete age like asphalt, but each in its own way: no two slabs have the same grey, some were laid anew, weeds grow in joints that
/// nobody treads, something was spilt, leaves lie about, and water stands in hollows. picture: the ground's own colour there.
void tread(vec2 texel, vec3 picture, vec3 ground, inout Stuff s)
{
    const float REACH = 80.0, LEAST_LEVEL = 0.97;
    if (ground.y < LEAST_LEVEL) return;
    vec2 p = place.xz;
    float away = distance(place, eye.xyz), seen = fadeOut(0.5 * REACH, REACH, away);
    vec4 wide = texture(noiseMap, p * 0.019 + 0.4), near = texture(noiseMap, p.yx * 0.087);
    s.colour *= mix(vec3(0.91, 0.92, 0.94), vec3(1.06, 1.05, 1.03), smoothstep(0.3, 0.7, mix(wide.g, near.r, 0.35)));
    if (seen <= 0.0) return;
    Stuff plain = s;
    s.colour *= stoneAt(texel, away);
    float joint = fadeOut(0.12, 0.30, luminance(picture)), spilt = smoothstep(0.60, 0.80, texture(noiseMap, p * 0.23 + 0.7).r);
    float weeds = joint * smoothstep(0.54, 0.64, mix(wide.r, near.g, 0.5));
    s.colour = mix(s.colour * (1.0 - 0.22 * spilt), vec3(0.075, 0.105, 0.03), 0.8 * weeds);
    float hollow = dried(mix(wide.a, near.b, 0.45)), damp = smoothstep(0.61, 0.69, hollow), water = smoothstep(0.70, 0.725, hollow);
    soak(ground, damp, water, s);
    if (away < 30.0) strewLeaves(p, away, s);
    recede(plain, seen, s);
}

/// The blade of grass that hides the ground at a place: how high up it is met, from 0 to 1, and a number of its own. Below 0 where there is none.
/// Blades stand upright, one in each cell of a grid, and the look is followed from the eye down to the ground until it meets one.
vec2 bladeBefore(vec2 ground, vec3 toEye, float cell)
{
    const int CELLS = 7;
    const float HEIGHT = 2.3, WIDTH = 0.24, FLATTEST = 0.3;    // in cells; from a flatter angle blades look shorter
    float run = length(toEye.xz), rise = max(toEye.y / max(run, 1e-3), FLATTEST);
    vec2 back = run > 1e-3 ? toEye.xz / run : vec2(1.0, 0.0), aside = vec2(-back.y, back.x), p = ground / cell;
    for (int i = TIMES(CELLS) - 1; i >= 0; i--)
    {
        float away = float(i) + 0.25;
        if (away * rise > HEIGHT + rise) continue;
        vec2 root = floor(p + back * away), lot = lotsOf(root);
        vec2 to = root + 0.15 + 0.7 * lot - p;
        float high = dot(to, back) * rise / (HEIGHT * (0.6 + 0.4 * fract(lot.x * 37.0)));
        float lean = (fract(lot.y * 53.0) - 0.5) * 1.1 * high * high;
        if (high >= 0.0 && high < 1.0 && abs(dot(to, aside) + lean) < WIDTH * (1.0 - high * high)) return vec2(high, fract(lot.x * 91.0));
    }
    return vec2(-1.0);
}

/// Whether a flower stands there, which is as round from the side as from above, and on a bank as on level ground.
bool isFlower(vec2 ground, vec3 up, vec3 toEye, float cell)
{
    const float RADIUS = 0.1;    // in cells
    vec2 p = ground / cell, root = floor(p), lot = lotsOf(root), off = p - root - 0.2 - 0.6 * lot;
    vec3 to = vec3(off.x, -dot(off, up.xz) / max(up.y, 0.2), off.y);
    return fract(lot.x * 61.0) < 0.2 && length(cross(to, normalize(toEye))) < RADIUS;
}

/// Grass grows in tufts, and where it is ripe, which shows in its colour, it stands in rows and was mown in stripes.
void grow(inout Stuff s)
{
    vec2 p = place.xz;
    vec4 tuft = texture(noiseMap, p * 0.11);
    float drifts = texture(noiseMap, p.yx * 0.021).g, ripe = smoothstep(0.85, 1.2, s.colour.r / max(s.colour.g, 1e-3));
    float away = distance(place, eye.xyz), across = dot(p, vec2(0.84, 0.54)) + 1.2 * drifts;
    float rows = (abs(fract(across / 1.1) - 0.5) * 4.0 - 1.0) * fadeOut(12.0, 45.0, away), swath = smoothstep(0.22, 0.28, abs(fract(across / 17.6) - 0.5)) * 2.0 - 1.0;
    s.colour *= mix(vec3(0.70, 0.84, 0.70), vec3(1.26, 1.14, 1.16), smoothstep(0.3, 0.7, mix(drifts, tuft.a, 0.5))) * (1.0 + ripe * (0.17 * rows + 0.14 * swath));
    s.colour *= mix(vec3(1.0), vec3(1.21, 1.04, 0.83), smoothstep(0.48, 0.66, tuft.b));
    // A lawn is worn where people lie and play, and clover stands in it, dark and with white heads.
    vec4 patches = texture(noiseMap, p * 0.037 + 0.3), blades = texture(noiseMap, p * 0.43);
    float lawn = 1.0 - ripe, edge = 0.35 * (blades.a - 0.5);
    float worn = lawn * smoothstep(0.56, 0.80, patches.r + 0.4 * edge), blooms = smoothstep(0.58, 0.66, patches.b + edge), clover = lawn * blooms;
    s.colour = mix(s.colour, luminance(s.colour) * vec3(1.45, 1.32, 0.60), 0.45 * worn);
    s.colour *= mix(vec3(1.0), vec3(0.62, 0.82, 0.78), clover);
    // Twice as far away tufts of twice the size stand for the blades, so that a lawn never turns into a plain surface.
    const float NEAREST = 3.5, CELL = 0.045;
    float level = floor(max(log2(away / NEAREST) + 0.8 * (blades.r + tuft.r) - 0.8, 0.0)), shown = fadeOut(20.0, 90.0, away) * (1.0 - 0.6 * worn);
    if (shown > 0.0)
    {
        vec2 blade = bladeBefore(p, eye.xyz - place, CELL * exp2(level));
        float light = blade.x < 0.0 ? 0.5 : mix(0.62, 1.5, blade.x) * (0.85 + 0.3 * blade.y);
        s.colour *= mix(1.0, light, shown * exp2(-0.3 * level));
        if (blade.y > 0.86) s.colour *= mix(vec3(1.0), vec3(1.25, 1.08, 0.75), shown);
    }
    // White clover on lawns, and on meadows buttercups, poppies and cornflowers, each kind with its like.
    const float HEADS = 0.15, HEADS_GROW = 7.0;    // metres between them, and from where on one stands for several
    float size = HEADS * exp2(floor(max(log2(away / HEADS_GROW) + 0.6 * blades.g, 0.0)));
    if (blooms > 0.3 && away < 60.0 && isFlower(p, normalize(facing), eye.xyz - place, size))
    {
        float kind = patches.g + 0.1 * (tuft.g - 0.5);
        vec3 wild = kind > 0.55 ? vec3(0.86, 0.62, 0.08) : kind > 0.45 ? vec3(0.78, 0.77, 0.68) : kind > 0.36 ? vec3(0.72, 0.12, 0.05) : vec3(0.22, 0.27, 0.72);
        s.colour = mix(s.colour, wild, fadeOut(25.0, 60.0, away) * (1.0 - 0.75 * sunlight.w));    // they close at night
    }
}

#ifdef FLAT
/// A lawn for weak machines, in the same tones. Its tufts are the relief of a noise, looked at twice: lit where it rises toward the eye, dark behind that.
void growFlat(inout Stuff s)
{
    const float NEAREST = 4.0, TUFTS = 3.2, RISE = 0.05;    // metres, tiles of noise per metre, and the way between both looks in tiles
    const vec3 SOIL = vec3(0.33, 0.26, 0.16);
    vec2 p = place.xz, to = eye.xz - p;
    float away = distance(place, eye.xyz);
    vec4 wide = texture(noiseMap, p * 0.037 + 0.3), near = texture(noiseMap, p * 0.23);
    // Twice as far away tufts are twice as large, so that a lawn never turns into a plain surface.
    vec2 q = p * TUFTS * exp2(-floor(max(log2(away / NEAREST) + 0.8 * near.r, 0.0)));
    float tuft = textureLod(noiseMap, q, 0.7).g - textureLod(noiseMap, q + normalize(to + 1e-3) * RISE, 0.7).g;
    s.colour *= mix(vec3(0.86, 0.96, 0.80), vec3(1.32, 1.24, 1.10), smoothstep(0.3, 0.7, mix(wide.g, near.a, 0.5)));
    s.colour = mix(s.colour, luminance(s.colour) * vec3(1.45, 1.32, 0.60), 0.45 * smoothstep(0.5, 0.8, wide.r + 0.2 * (near.b - 0.5)));
    s.colour *= 1.0 + 1.7 * tuft * fadeOut(30.0, 120.0, away);
    s.colour = mix(s.colour, SOIL, smoothstep(0.46, 0.56, 1.0 - hue.a + 0.9 * (near.a + 0.8 * near.g - 0.9)) * step(hue.a, 0.999));
}
#endif

/// Sand is never even: wind draws ripples into it, feet leave dents, and on a beach the sea leaves weed and shells where its highest wave ended.
void drift(float beach, inout Stuff s)
{
    vec2 p = place.xz;
    float away = distance(place, eye.xyz);
    if (away > 90.0) return;
    vec4 wide = texture(noiseMap, p * 0.041), near = texture(noiseMap, p.yx * 0.37), fine = texture(noiseMap, p * 2.3);
    s.colour *= mix(vec3(0.90, 0.89, 0.88), vec3(1.08, 1.07, 1.05), smoothstep(0.3, 0.7, mix(wide.g, near.a, 0.3)));
    s.colour *= 1.0 + 0.22 * grit(p, 0.016, away) * fadeOut(10.0, 40.0, away);
    // Dents: lit on one side, in shade on the other.
    float dents = smoothstep(0.56, 0.66, texture(noiseMap, p * 0.93).b) * fadeOut(12.0, 40.0, away);
    s.normal = normalize(s.normal + vec3(near.r - 0.5, 0.0, near.g - 0.5) * 0.3 * dents + vec3(fine.g - 0.5, 0.0, fine.b - 0.5) * 0.15 * fadeOut(4.0, 14.0, away));
    s.colour *= 1.0 - 0.07 * dents;
    if (beach <= 0.0) return;
    float phase = dot(p, vec2(2.1, 13.7)) + 9.0 * wide.r + 3.0 * near.b;
    float ripples = beach * smoothstep(0.46, 0.58, wide.b) * fadeOut(9.0, 30.0, away) * (1.0 - dents);
    s.normal = normalize(s.normal + vec3(0.03, 0.0, 0.16) * cos(phase) * ripples);
    s.colour *= 1.0 + 0.07 * sin(phase) * ripples;
    float tide = place.y + 0.5 * (wide.a - 0.5) + 0.25 * (near.g - 0.5), wet = beach * fadeOut(0.45, 0.75, tide);
    s.colour *= mix(vec3(1.0), vec3(0.62, 0.60, 0.58), wet);
    s.rough = mix(s.rough, 0.35, 0.8 * wet);
    float wrack = beach * fadeOut(0.02, 0.14, abs(tide - 0.95)) * smoothstep(0.47, 0.55, texture(noiseMap, p * 1.7).a);
    s.colour = mix(s.colour, vec3(0.07, 0.06, 0.03), 0.8 * wrack);
    float shells = beach * smoothstep(0.74, 0.77, texture(noiseMap, p * 3.1).g) * fadeOut(0.1, 0.5, abs(tide - 1.0)) * fadeOut(6.0, 18.0, away);
    s.colour = mix(s.colour, vec3(0.85, 0.80, 0.74), shells);
}

/// The noise by which the city's ground is weathered, from -1 to 1.
float mottle(vec2 p, float size)
{
    vec2 turn = p * (6.2831853 / size);
    return (sin(turn.x * 0.91 + 2.0 * sin(turn.y * 0.6)) + sin(turn.y * 1.05 + 1.7 * sin(turn.x * 0.43 + 1.0))) * 0.5;
}

const vec3 LAWN = vec3(0.79, 0.80, 0.73);    // the mean of its picture

/// How likely soil lies on rock: surely where that meets grass, and nowhere on a cliff, where no chance makes up for less than 0.
/// The city paints rock the greyer the steeper it is.
float soilOnRock() { return mix(-0.5, 1.0, fadeOut(0.53, 0.65, hue.b / max(hue.r, 1e-3))); }

/// Soil comes over the rim of a lawn and the foot of a cliff, and sand over the rim of a pavement, with a ragged edge.
void strew(float likely, vec3 grain, vec3 ground, inout Stuff s)
{
    const vec3 PATH = vec3(0.434, 0.347, 0.223), BEACH = vec3(0.760, 0.591, 0.296);
    vec2 p = place.xz;
    float ragged = texture(noiseMap, p * 0.23).a + 0.8 * texture(noiseMap, p.yx * 0.9).g + 0.6 * texture(noiseMap, p * 3.3).b - 1.2;
    float bare = smoothstep(0.46, 0.56, likely + 0.9 * ragged);
    if (bare <= 0.0) return;
    bool isBeach = KIND == KindFlags;
    float bleached = 0.5 + 0.28 * mottle(p, 95.0) + 0.22 * mottle(p, 19.0);
    Stuff sand = s;
    sand.normal = ground;
    sand.colour = (isBeach ? BEACH : PATH) * mix(vec3(0.7), vec3(1.1, 1.09, 1.05), bleached) * mix(vec3(0.82), grain, 0.4);
    drift(isBeach ? 1.0 : 0.0, sand);
    s.colour = mix(s.colour, sand.colour, bare);
    s.normal = normalize(mix(s.normal, sand.normal, bare));
    s.rough = mix(s.rough, 0.95, bare);
}

/// Metres along a wall. An axis of the world has to do: that of round glass would turn from pixel to pixel.
float alongWall(vec3 p) { return abs(facing.x) > 0.877 * abs(facing.z) ? p.z : p.x; }

/// What a pane without a picture shows by day: the sky over the roofs across the street, and below them a dark hall. No two panes stand quite in line.
vec3 paneByDay(vec3 glass)
{
    const float ACROSS = 26.0;    // metres
    const vec2 PANE = vec2(1.3, 1.7);
    vec3 to = place - eye.xyz, back = reflect(to, facing);
    vec3 hit = place + back * (ACROSS / max(dot(back, facing), 0.25 * length(to)));
    float own = hash(mod(floor(vec2(alongWall(place), place.y) / PANE), 311.0));
    vec2 tilt = vec2(own, fract(own * 57.0)) - 0.5;
    float house = (alongWall(hit) + 5.0 * tilt.x) / 8.0, lot = fract(0.618 * floor(house));
    float above = hit.y + 4.0 * tilt.y - streetPlace.w - 7.0 - 11.0 * lot;
    vec3 sky = mix(vec3(0.42, 0.55, 0.66), vec3(0.13, 0.27, 0.50), clamp(above / 40.0, 0.0, 1.0));
    return mix(glass * (0.55 + 0.5 * lot), sky, smoothstep(-0.2, 0.2, above)) * (0.9 + 0.25 * tilt.y);
}

/// What a look meets through a lit pane without a picture: a hall in bays, some of which are dark, with lamps in a row and things that stand about.
float hallBehind()
{
    const float DEEP = 4.0, MEAN = 0.75;    // metres
    const vec2 BAY = vec2(4.6, 4.2), LAMP = vec2(0.5, 0.86);
    // PERF: every surface with all features reckons this, so one random number has to do for a bay and all that is in it.
    vec3 to = place - eye.xyz;
    float away = length(to);
    vec3 hit = place + to * (DEEP / max(-dot(to, facing), 0.3 * away));
    vec2 at = vec2(alongWall(hit), hit.y) / BAY, bay = floor(at), within = at - bay;
    float lot = hash(mod(bay, 311.0)), thing = fract(lot * 91.0 + 0.382 * floor(within.x * 4.0));
    float light = lot < 0.3 ? 0.22 : 0.55 + 0.6 * fract(lot * 57.0);
    light *= 0.55 + 0.75 * within.y;
    light *= within.y < 0.12 + 0.42 * thing ? 0.42 : 1.0;
    light *= min(within.x, 1.0 - within.x) < 0.035 ? 0.5 : 1.0;
    light += (lot < 0.3 ? 0.0 : 1.6) * fadeOut(0.05, 0.11, length((within - LAMP) * vec2(1.0, 1.6)));
    return mix(light, MEAN, smoothstep(60.0, 160.0, away));
}

#ifdef DENTS
/// Folds the surface where it was struck, scrapes off its paint, and puts out its lamps.
void batter(int own, inout Stuff s)
{
    vec4 here = dented(own, int(metal.w + 0.5), metal.xyz);
    // The smooth normal turns as far as the flat one does.
    mat3 turn = mat3(matrixAt(thing + PartPlace));
    vec3 before = cross(dFdx(metal.xyz), dFdy(metal.xyz)), after = cross(dFdx(here.xyz), dFdy(here.xyz));
    vec3 unbent = turn * before * inversesqrt(max(dot(before, before), 1e-30)), bent = turn * after * inversesqrt(max(dot(after, after), 1e-30));
    if (here.w < 0.01) return;
    s.normal = normalize(s.normal + (bent - unbent) * (dot(unbent, s.normal) < 0.0 ? -1.0 : 1.0));
    // Whatever glows is a lamp.
    float whole = fadeOut(0.2, 0.35, here.w);
    if (s.glow > 0.0) s.colour *= mix(0.12, 1.0, whole);
    s.glow *= whole;
    // Scratches are long and thin, and whole flakes come off where it was hit hardest.
    float scratch = textureLod(noiseMap, metal.zy * vec2(0.35, 4.1) + metal.x * vec2(0.31, 0.5), 0.0).a, flake = textureLod(noiseMap, metal.xy * 1.3 + metal.z * 0.9, 0.0).a;
    float bare = smoothstep(0.7, 0.92, here.w * 0.75 + 0.5 * mix(flake, scratch, 0.6));
    if (paint == 0.0) bare *= 0.4;
    s.colour = mix(s.colour * (1.0 - 0.35 * here.w), vec3(0.33, 0.32, 0.31), bare);
    s.rough = mix(s.rough, 0.55, max(bare, 0.5 * here.w));
    s.metal = mix(s.metal, 0.6, bare);
    s.coat *= 1.0 - max(bare, 0.4 * here.w);
}
#endif

/// What one thing has of its own: ice, heat, a shield, a rim light, a part that has not appeared yet.
void special(int own, inout Stuff s)
{
    vec4 state = dataAt(own + LookState), shield = dataAt(own + LookShield);
    float cloud = textureLod(noiseMap, place.xy * 0.9 + place.z * 0.6, 0.0).a;
    if (state.z < 1.0 && fract(cloud * 0.7 + place.y * 0.11) > state.z) discard;
    if (state.x > 0.0)
    {
        float ice = smoothstep(1.0 - state.x, 1.15 - state.x, cloud + 0.25 * s.normal.y);
        s.colour = mix(s.colour, vec3(0.55, 0.78, 0.92), ice * 0.85);
        s.rough = mix(s.rough, 0.12, ice);
        s.coat = max(s.coat, ice);
    }
    s.glow *= state.w;
    if (state.y > 0.0)
    {
        float hot = state.y * (0.6 + 0.7 * cloud);
        s.colour = mix(s.colour, vec3(1.0, 0.25 + 0.4 * hot, 0.04 + 0.2 * hot * hot), clamp(hot, 0.0, 1.0));
        s.glow = max(s.glow, hot * 0.8);
    }
    float spark = 0.0;
    for (int i = 0; i < TIMES(3); i++)
    {
        vec4 hit = dataAt(own + LookHits + i);
        float age = eye.w - hit.w, ring = distance(place, hit.xyz) - age * 4.0;
        spark += fadeOut(0.0, 0.5, abs(ring)) * clamp(1.0 - age * 1.4, 0.0, 1.0) * step(0.0, age);
    }
    float grazing = 1.0 - abs(dot(s.normal, normalize(eye.xyz - place)));
    float power = shield.w * (0.35 + 0.65 * grazing * grazing) + spark * min(1.0, shield.w * 4.0);
    if (power > 0.0)
    {
        s.colour = mix(s.colour, shield.rgb, min(power, 1.0));
        s.glow = max(s.glow, sqrt(min(power, 1.0)) * 0.8);
    }
    vec4 edge = dataAt(own + LookEdge);
    // In the dark a strong one would paint all of somebody who is far away.
    float strength = min(edge.w, EdgeByDay) * sunlight.w + max(edge.w - EdgeByDay, 0.0) * mix(1.0, 0.25, sunlight.w);
    float rim = smoothstep(0.3, 0.85, grazing) * strength;
    if (rim > 0.0)
    {
        s.colour = mix(s.colour, edge.rgb, min(rim, 1.0));
        s.glow = max(s.glow, min(rim, 1.0) * mix(0.8, 0.45, sunlight.w));
    }
}

/// How grass and leaves change with the hour. Blades stand upright and catch the low sun, which hardly touches flat ground. By night greens are dull:
/// under warm lamps they would glow yellow.
void growDark(inout Stuff s)
{
    float night = pow(sunlight.w, 4.0), yellow = max(min(s.colour.r, s.colour.g) - s.colour.b, 0.0);
    // Straw, which glows as long as the sky does, then turns as green as the grass round it. Grey tufts would look dead.
    float straw = smoothstep(0.85, 1.05, s.colour.r / max(s.colour.g, 1e-3)) * smoothstep(0.02, 0.1, yellow);
    s.colour = mix(s.colour, luminance(s.colour) * vec3(0.46, 0.80, 0.24), (s.leaf > 0.0 ? 0.9 : 0.5) * straw * night);
    yellow *= 1.0 - straw;
#ifndef MATT
    s.colour *= 1.0 + 1.2 * (1.0 - night) * fadeOut(0.05, 0.4, sun.y) * smoothstep(0.75, 0.95, s.normal.y);
#endif
    s.colour = mix(s.colour, vec3(0.8 * luminance(s.colour)), 0.17 * night) + yellow * night * vec3(-0.40, -0.24, 0.09);
}

/// Everything that light needs to know about the surface at this pixel.
Stuff describe()
{
#if defined(FACADE) && !defined(RICH)
    return houseFront();
#else
    int own = int(more.x);
    vec2 texel = uv;
#ifdef RICH
    if (own >= 0 && habits.z == KindBelt) texel.x += habits.x == 1.0 ? dataAt(own + LookOffsets).x : dataAt(own + LookOffsets).y;
    if (habits.z >= KindFacade) return houseFront();
    if (habits.z == KindScreen) texel.y = 1.0 - texel.y;    // what an eye has drawn begins with its lowest row
#endif
    if (habits.z == KindRoad) texel = vec2(place.x, -place.z) / ROAD_TILE;    // its own numbers tell how wide a mend is
    vec4 made = texture(surfaceMap, texel), picture = texture(colourMap, texel);
    Stuff s = Stuff(base.rgb, normalize(facing), made.g * traits.x, made.b * traits.y, traits.z, 1.0 - made.r, 0.0);
    s.colour *= picture.rgb;
    s.glow = (1.0 - made.a) * mix(0.3, 1.0, sunlight.w);
#ifdef JOINTS
    if (paint != 0.0)
    {
        vec4 usual = paint > 0.0 ? firstPaint : secondPaint, chosen = own >= 0 ? dataAt(own + (paint > 0.0 ? LookFirstPaint : LookSecondPaint)) : vec4(0.0);
        s = Stuff(chosen.a > 0.0 ? chosen.rgb : usual.rgb, s.normal, usual.a, 0.0, 1.0, 0.0, 0.0);
    }
#endif
    s.colour *= hue.rgb;
#ifdef HOLES
    if (base.a > 0.0 && picture.a < base.a) discard;
    fade();
    if (habits.z == KindLeaves) s.leaf = 1.0;
#endif
#ifdef RICH
    if (habits.z == KindScreen) s.glow = 0.4;
#endif
#ifdef BUMPS
    if (traits.w > 0.0)
    {
        vec3 right = vec3(1.0, 0.0, 0.0), down = vec3(0.0, 0.0, -1.0), wall = s.normal;
        if (KIND != KindRoad) axes(wall, right, down);
        vec3 bump = normalOf(texture(normalMap, texel).xy);
        // glTF's green points up in the picture, while its v runs down.
        s.normal = normalize(right * bump.x - down * bump.y + wall * bump.z);
        if (KIND == KindRoad) weather(wall, hue.a < 1.0, s);
        if (KIND == KindFlags || KIND == KindSetts) tread(texel, picture.rgb, wall, s);
        if (KIND == KindTurf) grow(s);
        if (KIND == KindSand) drift(smoothstep(2.1, 2.35, hue.r / max(hue.b, 1e-3)), s);
        if (KIND == KindRock) strew(soilOnRock(), LAWN, wall, s);
        else if (KIND <= KindTurf && hue.a < 1.0) strew(1.0 - hue.a, picture.rgb, s.normal, s);
    }
#endif
#ifdef FLAT
    if (KIND == KindRoad) weather(s.normal, hue.a < 1.0, s);
    if (KIND == KindTurf) growFlat(s);
#endif
#ifdef HOLES
    if (s.leaf > 0.0) thinOut();
#endif
#ifdef RICH
    // Leaves that are cut out of a picture need no drawn ones.
    if (s.leaf > 0.0 && base.a == 0.0) leaves(s);
    bool isPane = traits.z >= 1.0 && traits.x <= PaneRoughness && abs(facing.y) < 0.5 && more.y < 0.5;
    if (isPane && sunlight.w < 1.0) s.colour = mix(paneByDay(s.colour), s.colour, sunlight.w);
    if (shining.a > 0.0 || shining.r + shining.g + shining.b > 0.0)
    {
        vec3 light = shining.rgb * hue.rgb * (shining.a > 0.0 ? texture(glowMap, texel).rgb : vec3(1.0));
        if (shining.a == 0.0 && traits.z > 0.0 && abs(facing.y) < 0.5) light *= hallBehind() * vec3(1.2, 0.95, 0.65);
        float strength = max(light.r, max(light.g, light.b));
        s.colour = mix(s.colour, light / max(strength, 1e-4), min(strength * 4.0, 1.0));
        s.glow = max(s.glow, min(sqrt(strength / 9.0), 1.0));
    }
#ifdef DENTS
    if (metal.w > 0.0) batter(own, s);
#endif
    if (own >= 0) special(own, s);
#endif
#ifndef BY_DAY
    if (sun.y < 0.4 && (s.leaf > 0.0 || habits.z == KindTurf)) growDark(s);
#endif
    return s;
#endif
}
