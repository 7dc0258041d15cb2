#include view.glsl
#include film.glsl
uniform sampler2D colourMap, glowMap, exposureMap, depthMap, surfaceMap;
in vec2 at;
out vec4 result;

/// Whether the vehicle that the camera rushes along with is here.
bool isHull(vec3 place)
{
    vec3 to = place - hull.xyz;
    return abs(dot(to, hullAhead.xyz)) < hullAhead.w && abs(dot(to, hullUp.xyz)) < hullUp.w && abs(dot(to, cross(hullUp.xyz, hullAhead.xyz))) < hull.w;
}

/// Whether somebody or something that moves by itself is here. Rivals keep up with the vehicle, and would be smears if they were drawn out as houses are.
bool isAlive(vec2 uv) { return texture(surfaceMap, uv).a > 0.5; }

vec3 placeAt(vec2 uv) { return eye.xyz + wayTo(uv) * ahead(texture(depthMap, uv).r); }

/// The street as a film sees it that takes its light for a moment: drawn out from where it was farther ahead. The vehicle moves along and stays sharp, as do others.
vec3 rushPast(vec3 c)
{
    const int LOOKS = 8;
    const float LONGEST = 0.035;   // of the picture: what is right before the eye would be a smear
    vec3 place = placeAt(at);
    if (isHull(place) || isAlive(at)) return c;
    vec4 before = viewStill * vec4(place + rush.xyz, 1.0);
    vec2 streak = before.xy / before.w * 0.5 + 0.5 - at;
    float length = length(streak);
    if (length * size.x < 1.0) return c;
    streak *= min(1.0, LONGEST / length);
    vec4 sum = vec4(c, 1.0);
    for (int i = 0; i < LOOKS; i++)
    {
        vec2 uv = at + streak * (float(i) + grain(gl_FragCoord.xy)) / float(LOOKS);
        if (!isHull(placeAt(uv)) && !isAlive(uv)) sum += vec4(texture(colourMap, uv).rgb, 1.0);
    }
    return sum.rgb / sum.a;
}

void main()
{
    // The picture may have fewer pixels than the window.
    vec3 c = texture(colourMap, at).rgb;
    // The mean of many pictures is a little soft: push it away from its neighbours.
    vec3 beside = (texture(colourMap, at + vec2(size.z, 0.0)).rgb + texture(colourMap, at - vec2(size.z, 0.0)).rgb
        + texture(colourMap, at + vec2(0.0, size.w)).rgb + texture(colourMap, at - vec2(0.0, size.w)).rgb) * 0.25;
    c = clamp(c + (c - beside) * 0.35, min(c, beside) * 0.7, max(c, beside) * 1.3);
    if (rush.xyz != vec3(0.0)) c = rushPast(c);
    // By night only what is bright glows: the light of a whole pale square would lie over all that is dark as a grey veil.
    vec3 glow = texture(glowMap, at).rgb;
    float strong = luminance(glow) * exposure.x, share = mix(1.0, strong / (strong + 4.0), sunlight.w);
    c = mix(c, glow, exposure.y * share) * exposure.x * texelFetch(exposureMap, ivec2(0), 0).r;
    vec2 off = at - 0.5;
    c = develop(c * (1.0 - 0.45 * dot(off, off)));
    result = vec4(c + (grain(gl_FragCoord.xy) - 0.5) / 255.0, 1.0);
}
