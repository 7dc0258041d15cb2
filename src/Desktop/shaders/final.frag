#include view.glsl
#include film.glsl
uniform sampler2D colourMap, glowMap, exposureMap;
in vec2 at;
out vec4 result;

void main()
{
    // The picture may have fewer pixels than the window.
    vec3 c = texture(colourMap, at).rgb;
    // The mean of many pictures is a little soft: push it away from its neighbours.
    vec3 beside = (texture(colourMap, at + vec2(size.z, 0.0)).rgb + texture(colourMap, at - vec2(size.z, 0.0)).rgb
        + texture(colourMap, at + vec2(0.0, size.w)).rgb + texture(colourMap, at - vec2(0.0, size.w)).rgb) * 0.25;
    c = clamp(c + (c - beside) * 0.35, min(c, beside) * 0.7, max(c, beside) * 1.3);
    // By night only what is bright glows: the light of a whole pale square would lie over all that is dark as a grey veil.
    vec3 glow = texture(glowMap, at).rgb;
    float strong = luminance(glow) * exposure.x, share = mix(1.0, strong / (strong + 4.0), sunlight.w);
    c = mix(c, glow, exposure.y * share) * exposure.x * texelFetch(exposureMap, ivec2(0), 0).r;
    vec2 off = at - 0.5;
    c = develop(c * (1.0 - 0.45 * dot(off, off)));
    result = vec4(c + (grain(gl_FragCoord.xy) - 0.5) / 255.0, 1.0);
}
