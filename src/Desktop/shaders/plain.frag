#define MATT
#include view.glsl
#include surface.glsl
#include sky.glsl
#include light.glsl
#include film.glsl
out vec4 result;

/// What a surface gets of the light in the shade. The sky is brightest about the sun, and what looks away from it is warmed by walls that are lit;
/// what looks down sees only the ground. Without that, all sides of a house in the shade would look the same.
vec3 shadeOf(vec3 n)
{
    float sunward = dot(n.xz, sun.xz) * inversesqrt(dot(sun.xz, sun.xz) + 1e-4);
    return (1.0 + 0.28 * sunward) * mix(vec3(1.06, 1.0, 0.9), vec3(0.95, 1.0, 1.08), 0.5 + 0.5 * sunward) * (1.0 + min(n.y, 0.0) * 0.5);
}

// Surfaces for weak machines: sun, sky, lamps and fog, without highlights, bumps or soft shadows.
void main()
{
    Stuff s = describe();
    moves = more.y > 0.5;
    vec3 n = s.normal, to = place - eye.xyz, way = normalize(to);
    float across = dot(n, sunFrom.xyz), straight = dot(to, forward.xyz);
    // Leaves let light through, and what a metal does not scatter it mirrors.
    // A matt surface sees half the sky at once: what lies flat is not lit by the deep blue above it alone.
    vec3 light = around(place, n * 0.5, 0.0, 0.0) * (1.0 + 0.35 * s.leaf);
    // By day walls and ground throw light into the shade, which takes away most of the sky's blue.
    light = mix(mix(light, vec3(luminance(light)), 0.45) * 2.1 * shadeOf(n), light, sunlight.w);
#ifndef BY_DAY
    float night = leftAtNight(place, n);
    light *= night;
#endif
    float sunny = length(to) < shadowReach.w ? sunAt(place + n * sign(across) * shadowTexel.x * 2.0, length(to)) : 1.0;
    light += sunlight.rgb * sun.w * sunny * (max(across, 0.0) + s.leaf * (0.08 + 0.2 * max(-across, 0.0))) * (1.0 - 0.75 * s.metal);
    vec3 colour = s.colour * (light + s.glow * s.glow * 9.0);
#ifndef BY_DAY
    vec3 lamplight = lampLight(place, -way, straight, s, s.colour, vec3(0.04), 0.5, gl_FragCoord.xy * size.zw);
    if (HAS_DISTANT_LAMPS) lamplight += distantLamps(place, n, s.colour);
    colour += lamplight + moonBeside(place, lamplight, s.colour, n) * night;
#endif
    colour += around(place, reflect(way, n), 0.0, 0.0) * (0.04 + 0.9 * s.coat * grazing(dot(n, -way)));
    colour = mix(airColour(way), colour, through(eye.xyz, way, length(to)) * fadeOut(lens.y * 0.7, lens.y, straight));
    result = vec4(develop(colour * exposure.x), 1.0);
}
