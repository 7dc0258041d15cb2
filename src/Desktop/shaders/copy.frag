uniform sampler2D colourMap;
out vec4 result;

void main() { result = texelFetch(colourMap, ivec2(gl_FragCoord.xy), 0); }
