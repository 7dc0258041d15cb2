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
#else
    result = vec4(colour, 1000.0);
#endif
}
