#include view.glsl
uniform sampler2D noiseMap;
#include sky.glsl
#ifdef FILM
#include film.glsl
#endif
in vec2 at;
out vec4 result;

void main()
{
    vec3 way = normalize(wayTo(at));
    vec3 colour = skyWithClouds(way);
#ifdef PLAIN
    // Between the surface and the bed one looks into the sea, not out of it.
    if (water.w > 0.0) colour = mix(airColour(way), colour, through(eye.xyz, way, 1500.0));
#else
    colour = mix(airColour(way), colour, mix(through(eye.xyz, way, 1500.0), 1.0, smoothstep(0.0, 0.35, way.y)));
#endif
#ifdef FILM
    result = vec4(develop(colour * exposure.x), 1.0);
#ifdef PLAIN
    // Nothing makes bright light glow on weak machines, so the sun brings its own halo.
    float toSun = max(dot(way, sun.xyz), 0.0), halo = 0.4 * pow(toSun, 30.0) + 0.4 * pow(toSun, 400.0) + smoothstep(0.9997, 0.99985, toSun);
    if (water.w <= 0.0) result.rgb = mix(result.rgb, vec3(1.0, 0.95, 0.82), min(halo * sun.w, 1.0));
#endif
#else
    result = vec4(colour, 1000.0);
#endif
}
