in vec4 hue;
flat in vec4 more;
out vec4 result;

// Tyre tracks: a shade over the ground, on weak machines over the finished one.
void main()
{
    // Rubber that lies thicker than the last number looks no darker.
    const float DARKEST = 0.22, THIN = 0.03, THICK = 0.2;
    float left = more.z > 0.0 ? min(more.z, 1.0) : 1.0 + more.z;    // below 0 is the share of what they replace
    result = vec4(0.0, 0.0, 0.0, DARKEST * smoothstep(THIN, THICK, hue.a) * left);
}
