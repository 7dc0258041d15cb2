#include view.glsl
#include surface.glsl
#include sky.glsl
#include light.glsl
#ifdef FILM
#include film.glsl
#endif
out vec4 result;

/// How much of a pane is white with cracks: a blow reaches further in glass than in metal. They run away from it, and others across from one to the next.
float crazed(int own, int count, vec3 p)
{
    const float REACH = 5.5, RAYS = 8.0, RINGS = 6.0, WIDTH = 0.004, HAZE = 0.12;    // metres for each of depth; in a radian; in a metre; metres
    float white = 0.0;
    for (int i = 0; i < TIMES(count); i++)
    {
        vec4 middle = dataAt(own + LookDents + 2 * i), push = dataAt(own + LookDents + 2 * i + 1);
        vec3 to = p - middle.xyz;
        float away = length(to), shock = smoothstep(0.0, 0.7, length(push.xyz) * REACH - away), wide = max(WIDTH, 0.0012 * distance(place, eye.xyz));
        float side = dot(to, normalize(vec3(push.z, 1e-4, -push.x)));
        // They part again and again.
        float rays = RAYS * exp2(floor(log2(max(away, 0.2)) + 0.5));
        float ray = rays * atan(side, sqrt(max(away * away - side * side, 0.0)));
        ray += 0.9 * abs(fract(away * 2.3) - 0.5) + 0.5 * abs(fract(away * 6.1) - 0.5);
        float lot = hash(vec2(floor(ray), float(i)));
        float ring = RINGS * away + 3.0 * lot + 0.7 * abs(fract(ray) - 0.5), other = hash(vec2(floor(ray), floor(ring)));
        float along = fadeOut(wide, 2.0 * wide, abs(fract(ray) - 0.5) * away / rays), across = fadeOut(wide, 2.0 * wide, abs(fract(ring) - 0.5) / RINGS);
        float cracks = max(along, step(0.35, other) * across);
        white = max(white, shock * (HAZE + 0.75 * cracks * (0.5 + 0.5 * lot)));
    }
    return white;
}

// Panes that one can see through. The result covers the picture behind it by its alpha.
void main()
{
    if (abs(more.z) < 1.5 || hue.a < 1.0) fade();
    vec3 to = eye.xyz - place, way = normalize(to), n = normalize(facing);
    if (dot(n, way) < 0.0) n = -n;
    float rim = grazing(dot(n, way)), mirror = 0.07 + 0.93 * rim;
    vec3 back = reflect(-way, n), light = around(place, back, 0.3, heightOf(place)) * mirror;
    if (sun.w > 0.0 && dot(n, sunFrom.xyz) > 0.0)
        light += sunlight.rgb * dot(n, sunFrom.xyz) * highlight(n, way, sunFrom.xyz, 0.08, vec3(0.05)) * sunAt(place + n * 0.05, length(to));
    light += base.rgb * hue.rgb * around(place, n, PROBE_MATT, heightOf(place)) * 0.4;
    float cracks = metal.w > 0.0 ? crazed(int(more.x), int(metal.w + 0.5), metal.xyz) : 0.0;
    light = mix(light, around(place, n, PROBE_MATT, heightOf(place)) * 0.9 + sunlight.rgb * sun.w * 0.12, cracks);
    float clear = through(eye.xyz, -way, length(to)), cover = mix(0.35 + 0.6 * base.a, 1.0, max(mirror, cracks));
    vec3 colour = mix(airColour(-way) * cover, light, clear);
#ifdef FILM
    colour = develop(colour * exposure.x / cover) * cover;
#endif
    result = vec4(colour, cover);
}
