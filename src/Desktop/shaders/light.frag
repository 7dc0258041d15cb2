#include view.glsl
uniform sampler2D colourMap, normalMap, surfaceMap, depthMap, softMap, glowMap, noiseMap;
struct Stuff { vec3 colour, normal; float rough, metal, coat, leaf, glow; };
#include sky.glsl
#include light.glsl
in vec2 at;
out vec4 result;

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec3 ray = wayTo(at), way = normalize(ray);
#ifdef SKY
    float straight = lens.y;
#else
    float straight = ahead(texelFetch(depthMap, pixel, 0).r);
#endif

    // The half-sized picture holds contact shade, sunlit air and distance. Take from the four nearest what lies as far away as this pixel.
    vec3 soft = vec3(1.0), glow = vec3(0.0);
#ifdef SOFT
    vec2 q = gl_FragCoord.xy * 0.5 - 0.5;
    ivec2 corner = ivec2(floor(q)), last = textureSize(softMap, 0) - 1;
    vec2 part = q - floor(q);
    vec4 sum = vec4(0.0);
    for (int i = 0; i < 4; i++)
    {
        ivec2 side = ivec2(i & 1, i >> 1), place = clamp(corner + side, ivec2(0), last);
        vec3 s = texelFetch(softMap, place, 0).rgb;
        vec2 share = mix(1.0 - part, part, vec2(side));
        float w = (share.x * share.y + 0.001) / (0.02 + abs(s.b - straight) / straight);
        sum += vec4(s, 1.0) * w;
    }
    soft = sum.rgb / sum.w;
    glow = texture(glowMap, at).rgb;
#endif

#ifdef SKY
    vec3 colour = skyWithClouds(way);
    const float shore = 0.0;
#else
    vec4 c = texelFetch(colourMap, pixel, 0), s = texelFetch(surfaceMap, pixel, 0);
    vec3 p = eye.xyz + ray * straight;
    float leaf = s.a * 255.0 / 127.0;
    moves = s.a > 0.5;
    if (moves) leaf -= 128.0 / 127.0;
    Stuff stuff = Stuff(c.rgb * c.rgb, unfold(texelFetch(normalMap, pixel, 0).xy), s.r, s.g, s.b, leaf, c.a);
    // Surf runs up sand and stone, not over the glazed floor of a pool.
    float shore = moves ? 0.0 : smoothstep(0.35, 0.75, stuff.normal.y) * (1.0 - stuff.coat);
    vec3 colour = lit(p, -way, straight, stuff, soft.r, grain(gl_FragCoord.xy), at);
    float above = eye.y + water.w - p.y;
    // On the bed the waves draw a net of light, which moves.
    if (water.w > 0.0 && above > 0.0)
        colour *= 0.85 + 1.5 * (gathered(p.xz * 2.2, above) + gathered(p.zx * 1.7 + 5.0, above))
            * clamp(stuff.normal.y, 0.0, 1.0) * clamp(sun.y * 3.0, 0.0, 1.0) * exp(-0.1 * above);
    if (HAS_DISTANT_LAMPS) colour += distantLamps(p, stuff.normal, stuff.colour * (1.0 - stuff.metal));
    colour = beforeFarPlane(colour, way, straight);
#endif

    float length = min(straight * length(ray), 1500.0), clear = through(eye.xyz, way, length);
#ifdef SKY
    if (water.w <= 0.0) clear = mix(clear, 1.0, smoothstep(0.0, 0.35, way.y));
#endif
    if (water.w > 0.0) colour *= exp(-vec3(0.08, 0.01, 0.004) * wetPart(way, length));    // red is lost first
    vec3 air = airColour(way);
    // In the shadow of houses the air lacks the sun's own glow. Under water it has to match the surface, which is drawn without that.
    if (water.w <= 0.0) air *= mix(0.3, 1.2, soft.g);
    // Waves break on flat ground, not on walls and bodies.
    result = vec4(mix(air, colour, clear) + glow, shore);
}
