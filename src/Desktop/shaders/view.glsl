#ifdef ROLLED
// Always 0, which no compiler knows. It would else write out every turn of a loop, and where the processor draws some shaders take a second to compile.
uniform int none;
#define TIMES(n) ((n) + none)
#else
#define TIMES(n) (n)
#endif

// The same fields as ViewData.cs.
layout(std140) uniform View
{
    mat4 view, viewStill, viewBefore;
    mat4 shadow[5];
    mat4 lampSight[8];
    vec4 shadowReach, shadowTexel;
    vec4 eye, forward;
    vec4 corner, across, upward;
    vec4 lens;
    vec4 size;
    vec4 sun, sunFrom, sunlight;
    vec4 fog;
    vec4 shade, shine;
    vec4 exposure;
    vec4 lamps;
    vec4 streetPlace;
    vec4 skyAbove, skyHorizon;
    vec4 water;
    vec4 lampPlan;
    vec4 followed;
    vec4 awnings;
    vec4 front;
    vec4 rush, hull, hullAhead, hullUp;
    vec4 waves[4];
};

uniform sampler2D dataMap;

/// One value of the frame's data. DataRows.cs names the offsets of what is in it, for C# and for all shaders.
vec4 dataAt(int index) { return texelFetch(dataMap, ivec2(index & 1023, index >> 10), 0); }

mat4x3 matrixAt(int at) { return transpose(mat3x4(dataAt(at), dataAt(at + 1), dataAt(at + 2))); }

vec3 wayTo(vec2 uv) { return corner.xyz + across.xyz * uv.x + upward.xyz * uv.y; }

/// Metres straight ahead for a value of the depth buffer.
float ahead(float depth) { return lens.x * lens.y / (lens.y - depth * (lens.y - lens.x)); }

/// A number for each pixel that looks random and differs from all its neighbours. Over the pictures it visits every part of 0 to 1 evenly, so later passes can even it out.
float grain(vec2 pixel) { return fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715))) + forward.w * 0.6180340); }

/// From 1 at `from` down to 0 at `to`. GLSL leaves smoothstep undefined where its edges fall.
float fadeOut(float from, float to, float x) { return 1.0 - smoothstep(from, to, x); }

float luminance(vec3 c) { return dot(c, vec3(0.2126, 0.7152, 0.0722)); }

/// 1 by day, also while the first lamps are lit, and 0 at night, when the ground is damp.
float dryness() { return fadeOut(0.5, 1.0, sunlight.w); }

vec2 fold(vec3 n)
{
    n /= abs(n.x) + abs(n.y) + abs(n.z);
    vec2 p = n.z >= 0.0 ? n.xy : (1.0 - abs(n.yx)) * vec2(n.x >= 0.0 ? 1.0 : -1.0, n.y >= 0.0 ? 1.0 : -1.0);
    return p * 0.5 + 0.5;
}

vec3 unfold(vec2 p)
{
    p = p * 2.0 - 1.0;
    vec3 n = vec3(p, 1.0 - abs(p.x) - abs(p.y));
    float t = max(-n.z, 0.0);
    return normalize(n + vec3(n.x >= 0.0 ? -t : t, n.y >= 0.0 ? -t : t, 0.0));
}

/// The normal of a normal map's red and green; its third part follows from them.
vec3 normalOf(vec2 slope)
{
    slope = slope * 2.0 - 1.0;
    return vec3(slope, sqrt(max(1.0 - dot(slope, slope), 0.0)));
}

const vec3 MOON = vec3(-0.08, 0.25, -0.96);    // the way to it, over the open sea

/// Enough to find one's way where no lamp burns. It throws no shadows, so it is soft, and some of it comes round to every side.
/// As an eye sees it at night, colours are pale, and white is not much brighter than grass.
vec3 moonlit(vec3 colour, vec3 n)
{
    const vec3 FROM = vec3(-0.36, 0.58, -0.73);    // higher than the disc, or lawns and fields would get next to nothing
    float facing = 0.5 + 0.5 * dot(n, FROM), grey = luminance(colour);
    vec3 seen = mix(colour, vec3(grey), 0.2) / (1.0 + 3.0 * grey);
    return seen * vec3(0.62, 0.82, 1.10) * (0.22 + 1.1 * facing * facing) * (0.65 + 0.35 * n.y) * sunlight.w * sunlight.w;
}
