uniform sampler2D colourMap;
in vec2 at;
out vec4 result;

/// How many pixels a blur along a nearly level or upright edge reaches: such an edge has the longest stairs.
const float LONGEST = 6.0;

vec3 colourAt(vec2 where) { return textureLod(colourMap, where, 0.0).rgb; }

float brightness(vec3 colour) { return dot(colour, vec3(0.3, 0.59, 0.11)); }

// Smooths a picture with one sample for each pixel, in which slanted edges look like stairs, and lines thinner than a pixel like crumbs.
void main()
{
    vec2 pixel = 1.0 / vec2(textureSize(colourMap, 0)), corner = 0.5 * pixel;
    // Each corner is the mean of the four pixels that meet there.
    vec3 own = colourAt(at), upperRight = colourAt(at + corner), lowerLeft = colourAt(at - corner);
    vec3 lowerRight = colourAt(at + vec2(corner.x, -corner.y)), upperLeft = colourAt(at + vec2(-corner.x, corner.y));
    float here = brightness(own), ur = brightness(upperRight), ll = brightness(lowerLeft), lr = brightness(lowerRight), ul = brightness(upperLeft);
    float most = max(max(ur, ll), max(lr, ul)), least = min(min(ur, ll), min(lr, ul)), contrast = max(most, here) - min(least, here);

    // Along the edge brightness stays the same. The flatter the edge lies, the farther apart its steps are.
    vec2 along = vec2(ll + lr - ul - ur, ur + lr - ul - ll);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.1 * contrast + 1e-3), -LONGEST, LONGEST) * pixel;
    vec3 near = 0.5 * (colourAt(at + along / 6.0) + colourAt(at - along / 6.0));
    vec3 blurred = 0.5 * near + 0.25 * (colourAt(at + 0.5 * along) + colourAt(at - 0.5 * along));
    float far = brightness(blurred);
    // What is brighter or darker than all around here comes from somewhere else.
    if (far < min(least, here) || far > max(most, here)) blurred = near;

    // A line that is thinner than a pixel is drawn as wide as one, and broken. It fades into what lies beside it.
    float thin = max(least - here, 0.5 * (here - most));
    vec3 beside = (upperRight + lowerLeft + lowerRight + upperLeft - own) / 3.0;
    vec3 colour = mix(own, blurred, smoothstep(0.02, 0.08, contrast));
    result = vec4(mix(colour, beside, 0.8 * smoothstep(0.01, 0.1, thin)), 1.0);
}
