#include view.glsl
#include sprite.glsl
layout(location = 0) in vec4 where;     // place, size
layout(location = 1) in vec4 stretch;   // way along which it is drawn out, turn in degrees
layout(location = 2) in vec4 colour;
layout(location = 3) in vec3 look;      // number of the picture, heat, wear

uniform mat4 origin;    // for particles that count from their object
uniform vec4 rightSide; // half the picture's width for a size of 1; then 0 toward the eye, 1 upright, 2 flat
uniform vec4 topSide;   // half its height; then 1 where it stands on its place

#ifdef LIT
#include cloud.glsl
out vec3 ambient, direct;
out vec3 lightWay;          // along the picture's own axes
#endif

out vec2 uv;
out vec2 round;
out vec4 hue;
out vec3 place;
flat out vec3 sheetPlace;   // two pictures of the sheet and the share of the second
flat out vec2 state;        // heat, wear

void main()
{
    vec2 side = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0, spot = side + vec2(0.0, topSide.w);
    vec3 middle = (origin * vec4(where.xyz, 1.0)).xyz, drawn = mat3(origin) * stretch.xyz;
    vec3 toEye = normalize(eye.xyz - middle), right = normalize(across.xyz), up = normalize(upward.xyz);
    float span = length(drawn);
    hue = colour;
    if (span > 1e-5)
    {
        up = drawn / span;
        right = normalize(cross(up, toEye) + right * 1e-6);
        // A spark thinner than a pixel would flicker: it is drawn wider and fainter.
        float wide = max(where.w, distance(eye.xyz, middle + drawn * spot.y * 0.5) * length(upward.xyz) * size.w * 2.0);
        hue.a *= where.w / wide;
        place = middle + right * side.x * wide * 0.5 + up * spot.y * (where.w + span) * 0.5;
    }
    else
    {
        // A cloud that is wider than it is far away would hide everything: one sees through it.
        if (rightSide.w != 2.0) hue.a *= smoothstep(0.8, 2.3, distance(eye.xyz, middle) / where.w);
        if (rightSide.w == 1.0) { up = vec3(0.0, 1.0, 0.0); right = normalize(cross(up, -toEye)); }
        vec3 wide = rightSide.w == 2.0 ? rightSide.xyz : right * length(rightSide.xyz);
        vec3 high = rightSide.w == 2.0 ? topSide.xyz : up * length(topSide.xyz);
        float a = radians(stretch.w), s = sin(a), c = cos(a);
        right = wide * c + high * s;
        up = high * c - wide * s;
        place = middle + (right * spot.x + up * spot.y) * where.w;
    }
#ifdef LIT
    Beam beam;
    ambient = cloudLight(middle, mix(middle, place, 0.5), where.w * 0.5, toEye, beam);
    direct = beam.colour;
    lightWay = beam.way * mat3(normalize(right), normalize(up), rightSide.w == 2.0 ? vec3(0.0, 1.0, 0.0) : toEye);
#endif
    round = side;
    state = look.yz;
    float at = floor(look.x), count = sheet.x * sheet.y;
    sheetPlace = vec3(mod(at, count), mod(at + 1.0, count), look.x - at);
    uv = vec2(side.x * 0.5 + 0.5, 0.5 - side.y * 0.5);
    gl_Position = view * vec4(place, 1.0);
}
