#include view.glsl
#include surface.glsl
#include sky.glsl
#include light.glsl
#ifdef FILM
#include film.glsl
#endif
out vec4 result;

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
    float clear = through(eye.xyz, -way, length(to)), cover = mix(0.35 + 0.6 * base.a, 1.0, mirror);
    vec3 colour = mix(airColour(-way) * cover, light, clear);
#ifdef FILM
    colour = develop(colour * exposure.x / cover) * cover;
#endif
    result = vec4(colour, cover);
}
