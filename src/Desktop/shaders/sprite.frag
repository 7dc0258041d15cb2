#include view.glsl
#include sprite.glsl
uniform sampler2D colourMap, depthMap, noiseMap;
#include sky.glsl
#ifdef FILM
#include film.glsl
#endif
#ifdef SPOTS
#include shadow.glsl
#endif
in vec2 uv;
in vec2 round;
in vec4 hue;
in vec3 place;
flat in vec3 sheetPlace;
flat in vec2 state;
#ifdef LIT
in vec3 ambient, direct, lightWay;
#endif
out vec4 result;

vec4 pictureAt(float number)
{
    vec2 cell = vec2(mod(number, sheet.x), floor(number / sheet.x));
    return texture(colourMap, (cell + uv) / sheet.xy);
}

/// Dark red at a half, orange at 1, nearly white at 2.
vec3 fire(float heat)
{
    float square = heat * heat;
    return square * vec3(1.0, 0.03 + 0.19 * heat, 0.002 + 0.022 * square);
}

#ifdef LIT
/// Light goes round a cloud, and shines through where it is thin.
vec3 lightOn(vec2 slope, float density)
{
    float facing = 0.5 + 0.5 * dot(normalOf(slope), lightWay);
    return ambient + direct * (facing * (0.35 + 0.85 * facing) + max(-lightWay.z, 0.0) * (1.0 - 0.8 * density) * 0.6);
}
#endif

void main()
{
    vec4 picture = vec4(1.0, 1.0, 1.0, pow(clamp(1.0 - dot(round, round), 0.0, 1.0), 1.5));
    if (glowing.z > 0.0) picture = mix(pictureAt(sheetPlace.x), pictureAt(sheetPlace.y), sheetPlace.z);
    bool isRelief = glowing.z > 1.0;
    vec4 c = hue * vec4(isRelief ? vec3(1.0 - 0.4 * picture.b) : picture.rgb, clamp((picture.a - state.y) * sheet.w, 0.0, 1.0));

    vec3 to = place - eye.xyz, way = normalize(to);
    float straight = dot(to, forward.xyz);
#ifdef SOFT
    // Where it meets something solid it fades instead of being cut.
    c.a *= clamp((ahead(texelFetch(depthMap, ivec2(gl_FragCoord.xy), 0).r) - straight) / max(sheet.z, 0.01), 0.0, 1.0);
#endif
    c.a *= clamp((straight - lens.x) * 2.0, 0.0, 1.0);
#ifdef SPOTS
    // A dark spot on the ground stands for missing light. Half of that still looks bright, so it takes more of it away; in the sun things throw shadows of their own.
    if (hue.rgb == vec3(0.0))
    {
        float sunny = sun.w > 0.0 ? sunAt(place, length(to)) : 0.0;
        c.a = mix(1.0 - pow(1.0 - c.a, 2.2), c.a, sunny);
    }
#endif
    // What shines by itself is about as bright on the screen at noon as at night.
    float glow = glowing.x * pow(exposure.x, -0.8);
#ifdef LIT
    vec3 colour = c.rgb * lightOn(isRelief ? picture.rg : vec2(0.5), picture.a);
#else
    vec3 colour = c.rgb * glow;
#endif
    if (isRelief) colour += fire(max(state.x * (0.45 + 0.9 * picture.b) - 0.15, 0.0)) * glow;
    float clear = through(eye.xyz, way, length(to));
#ifdef FILM
    colour = develop(colour * exposure.x);
#else
    colour = glowing.y > 0.0 ? colour * clear : mix(airColour(way), colour, clear);
#endif
    result = vec4(colour * c.a, glowing.y > 0.0 ? 0.0 : c.a);
}
