#include view.glsl
#include sprite.glsl
layout(location = 0) in vec4 where;     // place, size
layout(location = 1) in vec4 stretch;   // way along which it is drawn out, turn in degrees
layout(location = 2) in vec4 colour;
layout(location = 3) in float frame;

uniform mat4 origin;    // for particles that count from their object
uniform vec4 rightSide, topSide;    // half the picture's sides for a size of 1; the fourth number: 0 toward the eye, 1 upright, 2 as stated
uniform vec4 piece;     // of the picture: left, top, width, height

#ifdef LIT
struct Stuff { vec3 colour, normal; float rough, metal, coat, leaf, glow; };
#include light.glsl
#endif

out vec2 uv;
out vec2 round;
out vec4 hue;
out vec3 place;
flat out vec3 sheetPlace;   // two pictures of the sheet and the share of the second

void main()
{
    vec2 side = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vec3 middle = (origin * vec4(where.xyz, 1.0)).xyz, drawn = mat3(origin) * stretch.xyz;
    vec3 toEye = normalize(eye.xyz - middle), right = normalize(across.xyz), up = normalize(upward.xyz);
    float span = length(drawn);
    if (span > 1e-5)
    {
        up = drawn / span;
        right = normalize(cross(up, toEye));
        place = middle + right * side.x * where.w * 0.5 + up * side.y * (where.w + span) * 0.5;
    }
    else
    {
        if (rightSide.w == 1.0) { up = vec3(0.0, 1.0, 0.0); right = normalize(cross(up, -toEye)); }
        float a = radians(stretch.w), s = sin(a), c = cos(a);
        vec2 turned = vec2(side.x * c - side.y * s, side.x * s + side.y * c) * where.w;
        if (rightSide.w == 2.0) place = middle + rightSide.xyz * turned.x + topSide.xyz * turned.y;
        else place = middle + right * turned.x * length(rightSide.xyz) + up * turned.y * length(topSide.xyz);
    }
    hue = colour;
#ifdef LIT
    float high = heightOf(middle);
    vec3 light = (around(middle, vec3(0.0, 1.0, 0.0), PROBE_MATT, high) + around(middle, toEye, PROBE_MATT, high)) * 0.5;
    // Smoke glows where the sun shines through it.
    if (sun.w > 0.0) light += sunlight.rgb * sunAt(middle, mapFor(dot(middle - eye.xyz, forward.xyz))) * (0.28 + 0.5 * pow(max(dot(-toEye, sun.xyz), 0.0), 4.0));
    hue.rgb *= light;
#endif
    round = side;
    float at = floor(frame), count = sheet.x * sheet.y;
    sheetPlace = vec3(mod(at, count), mod(at + 1.0, count), frame - at);
    uv = piece.xy + vec2(side.x * 0.5 + 0.5, 0.5 - side.y * 0.5) * piece.zw;
    gl_Position = view * vec4(place, 1.0);
}
