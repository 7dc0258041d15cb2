#include view.glsl
#include surface.glsl
#include light.glsl
#include film.glsl
out vec4 result;

// Matt surfaces for weak machines: sun, sky and fog, and nothing that costs more.
void main()
{
    vec3 n = normalize(facing), colour = base.rgb * hue.rgb, to = place - eye.xyz;
    float glow = 0.0;
#ifdef PICTURE
    vec4 made = texture(surfaceMap, uv);
    colour *= texture(colourMap, uv).rgb;
    glow = (1.0 - made.a) * mix(0.3, 1.0, sunlight.w);
#endif
    float across = dot(n, sun.xyz), straight = dot(to, forward.xyz);
    vec3 light = mix(skyHorizon.rgb * (0.75 + 0.25 * n.y), skyAbove.rgb, max(n.y, 0.0));
    if (sun.w > 0.0) light += sunlight.rgb * max(across, 0.0) * (straight < shadowReach.w ? sunAt(place + n * shadowTexel.x * 2.0, mapFor(straight)) : 1.0);
    float toSun = max(dot(to, sun.xyz), 0.0) * inversesqrt(dot(to, to) + 1e-4);
#ifdef LAMPS
    Stuff s = Stuff(vec3(1.0), n, 1.0, 0.0, 0.0, 0.0, 0.0);
    light += lampLight(place, -normalize(to), straight, s, vec3(1.0), vec3(0.0), 0.5, gl_FragCoord.xy * size.zw);
#endif
    colour = colour * (light + glow * glow * 9.0) + moonlit(colour, n);
    vec3 air = skyHorizon.rgb * (0.8 + 0.6 * toSun * toSun);
    colour = mix(air, colour, exp(-fog.x * 0.6 * straight));
    result = vec4(develop(colour * exposure.x), 1.0);
}
