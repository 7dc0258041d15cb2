#include view.glsl
uniform sampler2D colourMap, normalMap, surfaceMap, depthMap;
uniform int hasPicture, isCarried;
flat in int decal;
out vec4 result;

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    float depth = texelFetch(depthMap, pixel, 0).r;
    // What moves stays clean but for the marks that it carries along.
    if (depth == 1.0 || texelFetch(surfaceMap, pixel, 0).a > 0.5 != isCarried > 0) discard;
    vec3 p = eye.xyz + wayTo(gl_FragCoord.xy * size.zw) * ahead(depth);
    mat4x3 toBox = matrixAt(decal + DecalToBox);
    vec3 q = toBox * vec4(p, 1.0);
    if (any(greaterThan(abs(q), vec3(0.5)))) discard;

    vec3 away = -normalize(matrixAt(decal + DecalBox)[2]);
    float facing = dot(unfold(texelFetch(normalMap, pixel, 0).xy), away);
    vec4 colour = dataAt(decal + DecalColour);
    vec2 uv = vec2(q.x + 0.5, 0.5 - q.y);
    // The level is stated: at the rim of a box the hardware would guess it from pixels that belong elsewhere.
    vec2 texels = vec2(textureSize(colourMap, 0));
    float level = log2(max(length(dFdx(q.xy) * texels), length(dFdy(q.xy) * texels)) + 1e-4);
    if (hasPicture > 0) colour *= textureLod(colourMap, uv, clamp(level, 0.0, 8.0));
    else colour.a *= fadeOut(0.1, 0.5, length(q.xy));
    colour.a *= smoothstep(0.25, 0.6, facing) * fadeOut(0.4, 0.5, abs(q.z));
    result = vec4(sqrt(clamp(colour.rgb, 0.0, 1.0)), colour.a);
}
