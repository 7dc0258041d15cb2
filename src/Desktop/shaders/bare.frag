// Stands in for a shader that the driver refuses: plain colours, but one can play on.
uniform vec4 base;
out vec4 result;

void main() { result = vec4(base.rgb * 0.6 + 0.1, 1.0); }
