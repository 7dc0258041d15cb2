uniform sampler2D colourMap;
in vec2 at;
out vec4 result;

void main() { result = textureLod(colourMap, at, 0.0); }
