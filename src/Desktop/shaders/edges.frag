uniform sampler2D colourMap;
in vec2 at;
out vec4 result;

float brightness(vec3 colour) { return dot(colour, vec3(0.3, 0.59, 0.11)); }

// Fills the window from a picture with fewer pixels. That has one sample for each, so edges look like stairs and thin bright lines like dots: where the
// brightness jumps, the picture is blurred along the edge.
void main()
{
    vec2 pixel = 1.0 / vec2(textureSize(colourMap, 0));
    vec3 own = texture(colourMap, at).rgb;
    float upper = brightness(texture(colourMap, at + vec2(0.0, pixel.y)).rgb), lower = brightness(texture(colourMap, at - vec2(0.0, pixel.y)).rgb);
    float right = brightness(texture(colourMap, at + vec2(pixel.x, 0.0)).rgb), left = brightness(texture(colourMap, at - vec2(pixel.x, 0.0)).rgb);
    float here = brightness(own);
    float most = max(here, max(max(upper, lower), max(left, right))), least = min(here, min(min(upper, lower), min(left, right)));
    vec2 along = vec2(lower - upper, right - left);
    // A lone dot has no direction: it is spread to all sides.
    vec2 way = length(along) > 0.25 * (most - least) ? normalize(along) : vec2(0.7);
    way *= pixel;
    vec3 blurred = 0.5 * (texture(colourMap, at + way).rgb + texture(colourMap, at - way).rgb);
    result = vec4(mix(own, blurred, smoothstep(0.04, 0.16, most - least)), 1.0);
}
