#include view.glsl
#include sprite.glsl
uniform int first;      // value of the first sprite in the frame's data

out vec2 uv;
out vec2 round;
out vec4 hue;
out vec3 place;
flat out vec3 sheetPlace;
flat out vec2 state;

void main()
{
    int at = first + gl_InstanceID * SpriteSize;
    vec2 side = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vec4 piece = dataAt(at + SpritePiece);
    place = dataAt(at + SpriteMiddle).xyz + dataAt(at + SpriteRight).xyz * side.x + dataAt(at + SpriteUp).xyz * side.y;
    hue = dataAt(at + SpriteColour);
    round = side;
    uv = piece.xy + vec2(side.x * 0.5 + 0.5, 0.5 - side.y * 0.5) * piece.zw;
    sheetPlace = vec3(0.0);
    state = vec2(0.0);
    gl_Position = view * vec4(place, 1.0);
}
