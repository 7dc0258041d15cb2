#include view.glsl
uniform sampler2D normalMap, surfaceMap, depthMap;
flat in int decal;
out vec4 result;

void main()
{
    ivec2 pixel = min(ivec2(gl_FragCoord.xy) * 2, textureSize(depthMap, 0) - 1);
    float depth = texelFetch(depthMap, pixel, 0).r;
    vec3 p = eye.xyz + wayTo((vec2(pixel) + 0.5) * size.zw) * ahead(depth);
    vec3 q = matrixAt(decal + DecalToBox) * vec4(p, 1.0);
    if (any(greaterThan(abs(q), vec3(0.5)))) discard;

    // How much of the sky a disc hides from the ground, weighed by how steeply its light would fall.
    mat4x3 box = matrixAt(decal + DecalBox);
    vec4 cover = dataAt(decal + DecalColour);
    vec2 off = q.xz * vec2(length(box[0]), length(box[2])) / cover.xy;
    float r2 = cover.x * cover.y, s2 = dot(off, off) * r2, c2 = cover.z * cover.z, sum = s2 + c2 + r2;
    float hidden = 0.5 - 0.5 * (sum - 2.0 * r2) * inversesqrt(sum * sum - 4.0 * r2 * s2);
    float level = smoothstep(0.5, 0.9, unfold(texelFetch(normalMap, pixel, 0).xy).y);
    // A bush would darken its own leaves; the blades of a lawn are lower.
    if (mod(texelFetch(surfaceMap, pixel, 0).a * 255.0, 128.0) > 0.0) level *= fadeOut(0.06, 0.2, q.y);
    // So would a bench its own seat.
    else level *= fadeOut(0.15, 0.27, q.y);
    hidden *= cover.w * level * fadeOut(0.3, 0.5, length(q.xz)) * fadeOut(0.25, 0.5, abs(q.y));
    // Some light always comes in from the sides.
    result = vec4(mix(0.42, 1.0, exp(-3.5 * hidden)));
}
