#include view.glsl
#include surface.glsl
uniform sampler2D depthMap, softMap;    // what lies below and behind: how far away, and its light
#include sky.glsl
#include light.glsl
#ifdef FILM
#include film.glsl
#endif
out vec4 result;

/// Height of the waves, and how it changes along x and z. The game reads the same ones.
vec3 wave(vec2 p)
{
    vec3 sum = vec3(0.0);
    for (int i = 0; i < TIMES(4); i++)
    {
        float turn = dot(waves[i].xy, p) - waves[i].z * eye.w;
        sum += vec3(sin(turn), cos(turn) * waves[i].xy) * waves[i].w;
    }
    return sum;
}

vec2 ripples(vec2 p, float level)
{
    vec2 a = textureLod(noiseMap, p * 0.09 + eye.w * vec2(0.011, 0.007), level).rg;
    vec2 b = textureLod(noiseMap, p.yx * 0.23 - eye.w * vec2(0.017, 0.012), level + 0.8).gb;
    return a + b - 1.0;
}

#ifdef SCREEN
/// Where a point of the world lies on the screen, and how far behind what is seen there.
vec3 behind(vec3 p)
{
    vec4 clip = viewStill * vec4(p, 1.0);
    vec2 uv = clip.xy / clip.w * 0.5 + 0.5;
    return vec3(uv, clip.w <= 0.0 ? -1.0 : clip.w - ahead(textureLod(depthMap, uv, 0.0).r));
}

/// Follows the mirrored look over the screen until it passes behind something. The fourth number says how sure the answer is.
vec4 mirrored(vec3 p, vec3 way, float noise)
{
    float reach = 1.5 + noise, before = 0.0;
    for (int i = 0; i < TIMES(16); i++)
    {
        vec3 at = behind(p + way * reach);
        if (any(notEqual(clamp(at.xy, 0.0, 1.0), at.xy))) return vec4(0.0);
        if (at.z > 0.0 && at.z < reach * 0.35 + 1.0)
        {
            // The true place lies between the last two steps; without the search each step would leave a line in the mirror.
            for (int k = 0; k < TIMES(4); k++)
            {
                float middle = (before + reach) * 0.5;
                if (behind(p + way * middle).z > 0.0) reach = middle;
                else before = middle;
            }
            at = behind(p + way * reach);
            vec2 rim = 1.0 - smoothstep(0.42, 0.5, abs(at.xy - 0.5));
            // The further the look had to go, the less it is to be trusted.
            return vec4(textureLod(softMap, at.xy, 0.0).rgb, rim.x * rim.y * mix(0.9, 0.5, float(i) / 16.0));
        }
        before = reach;
        reach *= 1.32;
    }
    return vec4(0.0);
}
#endif

/// The surroundings were looked at from near the eye. Water far from there would mirror the houses and lamps of that place, drawn out
/// to the horizon, so it takes only their clouds, and the open sky below those.
vec3 surroundings(vec3 way)
{
    float far = smoothstep(25.0, 90.0, distance(place.xz, streetPlace.xz));
    vec3 seen = around(place, way, 0.4, mix(max(heightOf(place), 0.35), 1.0, far));
    return mix(seen, clearSky(way), far * (1.0 - smoothstep(0.25, 0.5, way.y)));
}

/// The surface seen by a diver: a round window to the sky above him, and around it a mirror for the deep.
vec3 fromBelow(vec3 way, vec3 n, float away, vec2 uv, float noise)
{
    vec3 above = skyHorizon.rgb;
#ifdef SOFT
    above = textureLod(softMap, uv + n.xz * 0.15 / (1.0 + away * 0.1), 0.0).rgb;
#endif
    vec3 back = reflect(way, n), deep = airColour(back);
#ifdef SCREEN
    vec4 near = mirrored(place, vec3(back.x, -abs(back.y), back.z), noise);
    deep = mix(deep, near.rgb, near.a * 0.8);
#endif
    deep += water.rgb * 0.8 * smoothstep(0.05, 0.3, length(n.xz));
    vec3 up = refract(way, -n, 1.33);
    return mix(mix(airColour(way), deep, through(eye.xyz, way, away)), above, smoothstep(0.0, 0.45, up.y));
}

void main()
{
    vec3 way = normalize(place - eye.xyz);
    // A flat surface looks wavy where the look is followed to the height that the wave has there.
    vec2 p = place.xz;
    for (int i = 0; i < TIMES(2); i++) p = place.xz + way.xz / max(-way.y, 0.12) * -clamp(wave(p).x, -1.0, 1.0) * 0.6;
    vec3 high = wave(p);
    float away = distance(place, eye.xyz), calm = 1.0 / (1.0 + away * 0.012), level = log2(1.0 + away * 0.02);
    // Waves that are hardly longer than a pixel would draw rows of dots to the horizon.
    float pixel = away * size.w / sqrt(max(-way.y, 0.02)), steady = 1.0 / (1.0 + pixel * pixel * 0.15);
    high.yz *= steady;
    // Gusts roughen the sea in patches. Two sizes of them, askew to each other, never meet in the same way again.
    float gust = textureLod(noiseMap, p * 0.0045 + eye.w * 0.0006, log2(1.0 + pixel)).a * 0.45
        + textureLod(noiseMap, vec2(p.x * 0.8 - p.y * 0.6, p.x * 0.6 + p.y * 0.8) * 0.00137 - eye.w * 0.0002, 0.0).g * 0.55;
    gust = smoothstep(0.25, 0.75, gust);
    vec2 fine = ripples(p, max(level, log2(1.0 + pixel * 23.0) - 1.0)) * 0.22 * mix(0.35, 1.0, calm) * steady;
    vec3 n = normalize(vec3(-high.y - fine.x, 1.0, -high.z - fine.y));
    if (dot(n, -way) < 0.02) n = normalize(n - way * (0.02 - dot(n, -way)));
    float straight = dot(place - eye.xyz, forward.xyz), noise = grain(gl_FragCoord.xy);
    vec2 uv = gl_FragCoord.xy * size.zw;

    if (water.w > 0.0)
    {
        vec3 seenUp = fromBelow(way, normalize(vec3(-high.y - fine.x, 1.0, -high.z - fine.y)), away, uv, noise);
#ifdef FILM
        seenUp = develop(seenUp * exposure.x);
#endif
        result = vec4(seenUp, 1.0);
        return;
    }

    // What lies below is seen a little aside, and the deeper it lies the more of its light is lost, red first.
    vec3 deep = vec3(0.012, 0.055, 0.062) * (base.rgb * 2.0), below = deep;
    float thick = 20.0, shallow = 20.0, shore = 0.0;
#ifdef SOFT
    vec2 aside = uv + n.xz * 0.035 * clamp(6.0 / away, 0.0, 1.0);
    float there = ahead(textureLod(depthMap, aside, 0.0).r);
    if (there < straight) { aside = uv; there = ahead(textureLod(depthMap, uv, 0.0).r); }
    thick = max(there - straight, 0.0) / max(dot(way, forward.xyz), 0.1);
    shallow = max(ahead(textureLod(depthMap, uv, 0.0).r) - straight, 0.0) / max(dot(way, forward.xyz), 0.1) * max(-way.y, 0.05);
    vec4 under = textureLod(softMap, aside, 0.0);
    below = under.rgb;
    shore = textureLod(softMap, uv, 0.0).a;
    // Just under the surface a hull already wears the colour of the sea, or a boat would seem to hover over clear water. What swims deeper stays as clear as its bed.
    thick += (1.0 - under.a) * 3.0 * fadeOut(0.4, 1.2, thick * max(-way.y, 0.05));
#endif
    vec3 light = around(place, vec3(0.0, 1.0, 0.0), PROBE_MATT, heightOf(place));
    float sunny = sun.w > 0.0 ? sunAt(place + vec3(0.0, 0.2, 0.0), away) : 0.0;
    vec3 body = deep * (light * 1.6 + sunlight.rgb * sunny * max(sun.y, 0.0) * 1.2);
    vec3 colour = mix(body, below, exp(-thick * vec3(0.55, 0.24, 0.20)));

    vec3 back = reflect(way, n);
    back.y = abs(back.y);
    vec3 seen = surroundings(back);
#ifdef SCREEN
    vec4 near = mirrored(place, back, noise);
    seen = mix(seen, near.rgb, near.a);
#endif
    float rim = 0.02 + 0.98 * grazing(dot(n, -way)) * (0.55 + 0.45 * calm);
    colour = mix(colour, seen, rim);
    if (sun.w > 0.0) colour += sunlight.rgb * sunny * highlight(n, -way, sun.xyz, 0.16, vec3(0.02)) * max(dot(n, sun.xyz), 0.0);
    if (sunlight.w > 0.0)
    {
        // The moon lays a track of glints on the sea, which is never as black as the sky above it.
        vec2 glint = ripples(p * 2.6, level) * 0.18;
        vec3 toMoon = normalize(MOON), facet = normalize(n + vec3(glint.x, 0.0, glint.y));
        vec3 track = vec3(0.028, 0.033, 0.042) * highlight(facet, -way, toMoon, 0.34, vec3(0.02)) * toMoon.y;
#ifndef PLAIN
        colour += fleet(way, 0.05) * smoothstep(0.4, 0.7, textureLod(noiseMap, p * 0.05 + eye.w * 0.02, level).r) * 0.35 * smoothstep(250.0, 400.0, away);
#endif
        // Rough water catches more of the light.
        colour += (track + moonlit(vec3(0.06, 0.10, 0.12), n) * mix(0.7, mix(0.65, 1.15, gust), smoothstep(10.0, 80.0, away))) * sunlight.w * sunlight.w;
    }
    Stuff s = Stuff(vec3(0.0), n, 0.2, 0.0, 0.0, 0.0, 0.0);
    if (lamps.z > 0.0) colour += lampLight(place, -way, straight, s, vec3(0.0), vec3(0.03), noise, uv);

    // Foam runs along the shore in lines that come and go, and lies on the highest crests.
    float lace = textureLod(noiseMap, p * 0.21 + eye.w * 0.01, level).a * 0.6 + textureLod(noiseMap, p * 0.57 - eye.w * 0.013, level).r * 0.4;
    float line = sin(shallow * 5.0 + eye.w * 1.1 + lace * 5.0) * 0.5 + 0.5;
    float foam = (fadeOut(0.0, 0.9, shallow) * smoothstep(0.48, 0.82, lace + line * 0.35) + fadeOut(0.0, 0.14, shallow) * 0.35) * shore;
    // Walls and bodies wear a thin ring.
    foam += fadeOut(0.0, 0.1, shallow) * (0.3 + 0.8 * lace) * (1.0 - shore);
    foam += smoothstep(0.62, 0.95, high.x / max(waves[0].w * 2.4, 0.01)) * smoothstep(0.5, 0.72, lace) * 0.5 * calm
        * mix(1.0, smoothstep(0.45, 0.9, gust), smoothstep(15.0, 50.0, away)) * fadeOut(60.0, 160.0, away);
    vec3 white = vec3(0.75) * (light + sunlight.rgb * sunny * max(sun.y, 0.15));
    colour = mix(colour, white, clamp(foam, 0.0, 1.0) * 0.85);
    // The last film of water on the sand has no edge.
    colour = mix(colour, below, shore * fadeOut(0.0, 0.1, shallow - 0.09 * lace));

#ifdef FILM
    colour = beforeFarPlane(mix(airColour(way), colour, through(eye.xyz, way, away)), way, straight);
    result = vec4(develop(colour * exposure.x), 1.0);
#else
    result = vec4(mix(airColour(way), beforeFarPlane(colour, way, straight), through(eye.xyz, way, away)), 1.0);
#endif
}
