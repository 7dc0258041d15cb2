/// Film's answer to light: a soft foot, a straight middle where 0.18 stays 0.18, a long shoulder.
vec3 film(vec3 c)
{
    const float a = 1.28, d = 0.97, most = 9.0, grey = 0.18;
    const float b = (-pow(grey, a) + pow(most, a) * grey) / ((pow(most, a * d) - pow(grey, a * d)) * grey);
    const float e = (pow(most, a * d) * pow(grey, a) - pow(most, a) * pow(grey, a * d) * grey) / ((pow(most, a * d) - pow(grey, a * d)) * grey);
    vec3 x = pow(min(c, vec3(most)), vec3(a));
    return x / (pow(x, vec3(d)) * b + e);
}

#ifdef PLAIN
/// The same answer drawn with a quicker pen, sRGB included.
vec3 develop(vec3 c)
{
    c = max(c * mix(0.62, 1.0, sunlight.w) - 0.002, 0.0);
    float evening = (1.0 - sunlight.w) * fadeOut(0.05, 0.45, sun.y);
    // The glow of a low sun keeps its colour, however bright it is.
    c /= 1.0 + 1.6 * evening * max(luminance(c) - 0.25, 0.0);
    c = (c * (6.2 * c + 0.5)) / (c * (6.2 * c + 1.7) + 0.06);
    // Dark tones keep more of their light by day.
    c = mix(c, c * c * (3.0 - 2.0 * c), 0.75 * max(0.5 * sunlight.w, smoothstep(0.0, 0.5, luminance(c))));
    float l = luminance(c);
    return mix(vec3(l), c * mix(shade.rgb, vec3(1.0), l), shade.w) * mix(vec3(1.0), vec3(1.0, 0.81, 0.67), evening);
}
#else
/// From light to what a screen shows.
vec3 develop(vec3 c)
{
    // Very bright colours fade to white, as they do on film and in the eye.
    float peak = max(c.r, max(c.g, c.b));
    c = mix(c, vec3(peak), 0.5 * smoothstep(1.0, 14.0, peak));
    // By day an eye sees well into the shade, where film's foot would leave roads and dark cars nearly black.
    c = mix(film(c), c, 0.85 * (1.0 - sunlight.w) * (1.0 - smoothstep(0.0, 0.18, luminance(c))));
    // Light that strays in the eye: by day no shade is black, and the darkest lean to the sky's blue.
    c += vec3(0.005, 0.007, 0.010) * (1.0 - sunlight.w);
    float l = luminance(c);
    c *= mix(shade.rgb, shine.rgb, smoothstep(0.0, 0.7, l));
    // Shade would look grey beside what the sun lights.
    c = mix(vec3(l), c, shade.w * (1.0 + 0.15 * (1.0 - sunlight.w) * fadeOut(0.05, 0.45, l)));
    c = pow(max(c, 0.0) / 0.18, vec3(shine.w)) * 0.18;
    return mix(c * 12.92, 1.055 * pow(max(c, 1e-5), vec3(1.0 / 2.4)) - 0.055, step(0.0031308, c));
}
#endif
