#include view.glsl
#include surface.glsl
#include sky.glsl
#include light.glsl
#ifdef FILM
#include film.glsl
#endif
out vec4 result;

// Surface and light in one go: for weak machines, for other eyes' pictures and for what the world mirrors.
void main()
{
    Stuff s = describe();
    vec3 to = place - eye.xyz;
    float length = length(to);
    vec3 way = to / length;
    vec3 colour = lit(place, -way, dot(to, forward.xyz), s, 1.0, 0.5, gl_FragCoord.xy * size.zw);
    colour = mix(airColour(way), colour, through(eye.xyz, way, length));
#ifdef FILM
    result = vec4(develop(beforeFarPlane(colour, way, dot(to, forward.xyz)) * exposure.x), 1.0);
#else
    result = vec4(colour, min(length, 1000.0));    // how far away it is bends later looks into the picture
#endif
}
