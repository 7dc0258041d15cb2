#include view.glsl
#include sprite.glsl
uniform ivec2 strip;    // first value in the frame's data, number of points
uniform float repeats;  // metres after which the picture begins again, 0 for once over the whole length

out vec2 uv;
out vec2 round;
out vec4 hue;
out vec3 place;
flat out vec3 sheetPlace;
flat out vec2 state;

vec3 pointAt(int index) { return dataAt(strip.x + clamp(index, 0, strip.y - 1) * PointSize + PointPlace).xyz; }

// The band turns its broad side to the eye, or to the normal of a point that has one. Its pieces share their corners, so it has no gaps in bends.
void main()
{
    int index = gl_VertexID >> 1;
    float side = float(gl_VertexID & 1) * 2.0 - 1.0;
    int first = strip.x + index * PointSize;
    vec4 at = dataAt(first + PointPlace), more = dataAt(first + PointMore);
    vec3 along = pointAt(index + 1) - pointAt(index - 1), toEye = at.xyz - eye.xyz;
    vec3 aside = cross(along, more.yzw == vec3(0.0) ? toEye : more.yzw);
    float size = length(aside);
    aside = size > 1e-8 ? aside / size : vec3(0.0);
    place = at.xyz + aside * side * at.w * 0.5;
    hue = dataAt(first + PointColour);
    round = vec2(side, 0.0);
    uv = vec2(repeats > 0.0 ? more.x / repeats : float(index) / float(max(strip.y - 1, 1)), side * 0.5 + 0.5);
    sheetPlace = vec3(0.0);
    state = vec2(0.0);
    gl_Position = view * vec4(place, 1.0);
}
