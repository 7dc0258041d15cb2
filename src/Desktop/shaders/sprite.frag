#include view.glsl
#include sprite.glsl
uniform sampler2D colourMap, depthMap, noiseMap;
#include sky.glsl
#ifdef FILM
#include film.glsl
#endif
in vec2 uv;
in vec2 round;
in vec4 hue;
in vec3 place;
flat in vec3 sheetPlace;
out vec4 result;

vec4 pictureAt(float number)
{
    vec2 cell = vec2(mod(number, sheet.x), floor(number / sheet.x));
    return texture(colourMap, (cell + uv) / sheet.xy);
}

void main()
{
    vec4 c = hue;
    if (glowing.z > 0.0) c *= mix(pictureAt(sheetPlace.x), pictureAt(sheetPlace.y), sheetPlace.z);
    else c.a *= pow(clamp(1.0 - dot(round, round), 0.0, 1.0), 1.5);

    vec3 to = place - eye.xyz, way = normalize(to);
    float straight = dot(to, forward.xyz);
#ifdef SOFT
    // Where it meets something solid it fades instead of being cut.
    if (glowing.w == 0.0) c.a *= clamp((ahead(texelFetch(depthMap, ivec2(gl_FragCoord.xy), 0).r) - straight) / max(sheet.z, 0.01), 0.0, 1.0);
#endif
    c.a *= clamp((straight - lens.x) * 2.0, 0.0, 1.0);
    vec3 colour = c.rgb * glowing.x;
    float clear = through(eye.xyz, way, length(to));
#ifdef FILM
    colour = develop(colour * exposure.x);
#else
    colour = glowing.y > 0.0 ? colour * clear : mix(airColour(way), colour, clear);
#endif
    result = vec4(colour * c.a, glowing.y > 0.0 ? 0.0 : c.a);
}
