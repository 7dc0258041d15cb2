#include view.glsl
#include surface.glsl
#include sky.glsl
#ifdef FILM
#include film.glsl
#endif
out vec4 result;

// Flat and see-through, without light of its own: marks, beams and meshes made while the game runs.
void main()
{
    int own = int(more.x);
    vec2 texel = own >= 0 ? uv + vec2(dataAt(own + LookOffsets).x, 0.0) : uv;
    vec4 picture = texture(colourMap, texel);
    float cover = picture.a * base.a * hue.a;
    vec3 colour = picture.rgb * base.rgb * hue.rgb + shining.rgb;
    vec3 to = place - eye.xyz, way = normalize(to);
#ifdef FILM
    colour = develop(colour * exposure.x);
#else
    colour = mix(airColour(way), colour, through(eye.xyz, way, length(to)));
#endif
    result = vec4(colour * cover, cover);
}
