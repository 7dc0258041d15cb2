// House fronts: flat walls whose windows lie in holes, with rooms behind them that are not there.

// The picture of rooms has a row for each, 6.4 by 3.2 m: back wall, side wall, furniture, window display, and floor beside ceiling.
const vec2 ROOM = vec2(6.4, 3.2), ROOM_CELLS = vec2(5.0, 17.0);
const float BACK = 0.0, SIDE = 1.0, FURNITURE = 2.0, DISPLAY = 3.0, LEVEL = 4.0;
const float FIRST_HOME = 13.0, OFFICE = 15.0, ROOM_PIXELS = 60.0;

// Makers of vehicles share one showroom. What stands in it lies side by side in the last row, and counts as a row from there on.
const float SHOWROOM = 9.0, VEHICLES = 16.0;

const float DEEPEST = 0.4;

/// Which room of the picture, and which half of its row; how much the picture is blurred; how far it goes to the right, down and in.
struct Room { float row, left, level; vec3 size; };

vec4 roomAt(Room room, float part, vec2 metres)
{
    vec2 margin = vec2(exp2(room.level) / ROOM_PIXELS), cell = vec2(part, room.row);
    if (room.row >= VEHICLES) cell = part == FURNITURE ? vec2(room.row - VEHICLES, VEHICLES) : vec2(part, SHOWROOM);
    return textureLod(glowMap, (cell + clamp(metres, margin, ROOM - margin) / ROOM) / ROOM_CELLS, room.level);
}

/// Pure white is a lamp.
vec3 withLamps(vec3 colour, float light) { return colour * (light + 3.0 * smoothstep(0.9, 1.0, min(colour.r, colour.b))); }

/// Follows a look from a point of the pane to the wall that it meets, past what stands in between.
vec3 lookInto(Room room, vec2 at, vec3 way)
{
    vec3 from = vec3(at, 0.0), to = (mix(vec3(0.0), room.size, greaterThan(way, vec3(0.0))) - from) / way;
    float far = min(to.x, min(to.y, to.z));
    vec3 hit = from + way * far;
    // PERF: the place is chosen first, or a picture would be read for each of the three.
    bool isBack = far == to.z, isSide = !isBack && far == to.x;
    vec2 place = isBack ? vec2(room.left + hit.x, hit.y) : isSide ? vec2(room.left + hit.z / room.size.z * room.size.x, hit.y)
        : mod(hit.xz, ROOM.y) + vec2(way.y < 0.0 ? ROOM.y : 0.0, 0.0);
    vec3 colour = roomAt(room, isBack ? BACK : isSide ? SIDE : LEVEL, place).rgb * (isSide ? 0.8 : 1.0);
    vec3 off = (hit - room.size * vec3(0.5, 0.3, 0.5)) / room.size;
    colour = withLamps(colour, 1.25 - 1.15 * length(off));
    for (int i = 0; i < TIMES(2); i++)
    {
        float near = (i == 0 ? room.size.z * 0.55 : 0.45) / way.z;
        vec2 passed = at + way.xy * near;
        vec4 thing = roomAt(room, i == 0 ? FURNITURE : DISPLAY, vec2(room.left + passed.x, passed.y));
        if (near < far) colour = mix(colour, withLamps(thing.rgb, i == 0 ? 0.85 : 1.1), thing.a);
    }
    return colour;
}

/// The colour and strength of a room's lamps. It is drawn by lot, so two houses with one picture differ.
vec3 lampsOf(vec2 cell, float lot)
{
    const vec3 warm = vec3(1.0, 0.62, 0.28), pale = vec3(1.0, 0.86, 0.62), cold = vec3(0.75, 0.9, 1.0), television = vec3(0.25, 0.42, 0.9);
    if (habits.z == KindShops) return mix(vec3(1.9, 1.75, 1.5), vec3(1.1, 0.9, 0.62), sunlight.w);
#ifdef BY_DAY
    return vec3(0.0);
#else
    float night = pow(sunlight.w, 1.5), kind = fract(lot * 91.0);
    // Few still read at night.
    if (habits.z == KindStudies) return warm * 1.4 * night * step(0.7, lot);
    if (habits.z == KindOffices)
    {
        float stretch = hash(floor(cell / vec2(5.0, 1.0)) + 0.5), isLit = step(0.66, stretch) * step(0.12, lot) + step(0.95, lot) * step(stretch, 0.66);
        // Beside the sky that the other panes still mirror at dusk, faint lamps would look like holes in a tower.
        float dark = smoothstep(0.45, 0.9, sunlight.w);
        return mix(pale, cold, step(0.5, hash(floor(cell / vec2(64.0, 6.0)) + 0.25))) * isLit * (0.5 + 0.8 * fract(stretch * 57.0)) * dark;
    }
    // The picture changes in all flats at once, from the green of the pitch to the blue of the stands.
    if (habits.z == KindFans && kind < 0.5) return mix(television, vec3(0.3, 0.7, 0.6), hash(vec2(floor(eye.w * 0.4), 1.0))) * step(0.35, lot) * night;
    // The hall behind the house door is always lit, and through open doors a little of such light gets into the rooms where nobody is.
    const vec2 HALL = vec2(1.0, 3.0);    // its place in the picture
    bool isHall = mod(floor(cell), 4.0) == HALL;
    // Households of several rooms go out or to bed together, so dark windows lie side by side. Each has its own hour for that.
    bool isAsleep = hash(floor(cell / vec2(3.0, 2.0)) + 0.75) >= lampPlan.w;
    if (!isHall && lot < (isAsleep ? 0.97 : 0.3)) return warm * (isAsleep ? 0.08 : 0.35) * night;
    // A television alone leaves most of its room dark.
    return (isHall || kind < 0.6 ? warm : kind < 0.9 ? pale : television * 0.1) * (1.3 + 1.2 * fract(lot * 57.0)) * night;
#endif
}

Room roomOf(vec2 cell, float lot, float level)
{
    if (habits.z == KindShops) return Room(floor(cell.y), 0.0, level, vec3(ROOM, 4.4));
    float row = habits.z == KindOffices ? OFFICE : FIRST_HOME + (habits.z == KindStudies ? 1.0 : step(0.5, fract(lot * 17.0)));
    return Room(row, step(0.5, fract(lot * 29.0)) * ROOM.y, level, vec3(ROOM.yy, 3.6));
}

/// Light is given as a dark colour that glows much, or sun and shadows would lie on a room as on a poster.
void shineWith(vec3 light, inout Stuff s)
{
    float share = clamp(luminance(light) * 30.0, 0.0, 1.0);
    s.colour = mix(s.colour, light / 9.0, share);
    s.metal *= 1.0 - share;
    s.glow = min(sqrt(s.glow * s.glow + luminance(light) / (9.0 * luminance(s.colour) + 1e-5)), 1.0);
}

/// Seen aslant, a window moves behind the edge of its hole. Answers the way that the side of the hole faces, if the look meets that instead.
vec2 lookIntoHole(vec2 slant, vec2 metres, inout vec2 texel)
{
    float depth = textureLod(surfaceMap, texel, 0.0).b, least = depth * 0.5;
    if (depth < 0.1) return vec2(0.0);
    vec2 shift = clamp(slant * depth * DEEPEST, -0.9, 0.9) / metres;
    if (min(textureLod(surfaceMap, texel + shift, 0.0).b, textureLod(surfaceMap, texel + shift * 0.5, 0.0).b) > least)
    {
        texel += shift;
        return vec2(0.0);
    }
    return textureLod(surfaceMap, texel + vec2(0.0, shift.y), 0.0).b > least ? vec2(-sign(shift.x), 0.0) : vec2(0.0, -sign(shift.y));
}

Stuff houseFront()
{
    vec3 wall = normalize(facing), right, down, way = normalize(place - eye.xyz);
    axes(wall, right, down);
    right = normalize(right);
    down = normalize(down);
    way = vec3(dot(way, right), dot(way, down), max(-dot(way, wall), 0.02)) + 1e-4;
    vec2 size = habits.z == KindShops ? vec2(ROOM.x, 4.0) : ROOM.yy, metres = size * habits.xy, texel = uv, dx = dFdx(uv), dy = dFdy(uv);
    float pixel = min(length(dx * metres), length(dy * metres)), near = 1.0 - smoothstep(0.05, 0.1, pixel);
    vec2 side = near > 0.0 ? lookIntoHole(way.xy / way.z * near, metres, texel) : vec2(0.0);

    vec4 made = textureGrad(surfaceMap, texel, dx, dy), picture = textureGrad(colourMap, texel, dx, dy), bump = textureGrad(normalMap, texel, dx, dy);
#ifdef RICH
    fade();
#endif
    if (side != vec2(0.0)) return Stuff(mix(hue.rgb, vec3(0.6), 0.3) * 0.7, normalize(right * side.x + down * side.y + wall * 0.15), 0.85, 0.0, 0.0, 0.0, 0.0);
    // The opacity of the picture says where the paint of the house shows; frames and shutters keep their own. glTF's green points up.
    vec3 tilt = normalOf(bump.xy), normal = normalize(right * tilt.x - down * tilt.y + wall * tilt.z);
    Stuff s = Stuff(picture.rgb * mix(vec3(1.0), hue.rgb, picture.a), normal, made.g, 0.0, 0.0, 0.0, (1.0 - made.a) * mix(0.3, 1.0, sunlight.w));

    // From afar panes and walls melt into one; this is how much of the mixture is glass.
    float glass = mix(1.0 - bump.a, step(bump.a, 0.4), near);
    if (glass <= 0.0) return s;
    vec2 cell = texel * habits.xy;
    float lot = hash(floor(cell) + mod(more.w, 977.0));
    vec3 light = lampsOf(cell, lot), inside = vec3(0.42, 0.38, 0.32);
    if (pixel < 0.2)
    {
        Room room = roomOf(cell, lot, clamp(log2(pixel * ROOM_PIXELS * 1.3), 0.0, 4.0));
        vec2 at = fract(cell) * size - vec2(0.0, size.y - ROOM.y);
        float curtain = smoothstep(-0.01, 0.03, picture.r - picture.b) * near;
        inside = mix(mix(lookInto(room, at, way), inside, smoothstep(0.1, 0.2, pixel)), picture.rgb * 1.1, curtain);
        // The painted pane shows the sky, which is dark at night; daylight falls into the room.
        if (habits.z != KindShops && habits.z != KindOffices)
            s.colour = mix(s.colour, s.colour * mix(0.5, 0.06, sunlight.w) + inside * mix(0.2, 0.08, sunlight.w), near * (1.0 - curtain));
    }
    if (habits.z == KindOffices)
    {
        // No two panes stand quite in line, and that breaks up what they mirror.
        s.metal = 0.75 * glass;
        s.normal = normalize(s.normal + (right * (lot - 0.5) + down * (fract(lot * 13.0) - 0.5)) * 0.025 * glass);
    }
    s.coat = glass * glass;
    // Where rooms are smaller than pixels, single lamps would flicker.
    if (habits.z != KindShops) light = mix(light, vec3(0.2, 0.15, 0.09) * sunlight.w * (habits.z == KindOffices ? 1.0 : 0.4 + lampPlan.w), smoothstep(1.5, 4.0, pixel));
    shineWith(inside * light * glass, s);
    return s;
}
