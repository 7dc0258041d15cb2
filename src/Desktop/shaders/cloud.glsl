// Light on smoke, dust and spray. It is gathered at the corners of a particle; its pixels only turn it by their relief.
struct Stuff { vec3 colour, normal; float rough, metal, coat, leaf, glow; };
#include light.glsl

/// All light that has a direction, as one: its colour, and its ways summed up by their brightness.
struct Beam { vec3 colour, way; };

void gather(inout Beam beam, vec3 colour, vec3 way)
{
    beam.colour += colour;
    beam.way += way * luminance(colour);
}

/// A cloud is no point: a lamp inside it lights it all over, and is no brighter there than at the cloud's rim.
void gatherLamps(inout Beam beam, vec3 middle, vec3 p, float radius)
{
    vec4 seen = view * vec4(middle, 1.0);
    int cell = cellOf(max(seen.w, 0.01), seen.xy / max(seen.w, 0.01) * 0.5 + 0.5);
    for (int i = 0, at = cell >> 8; i < (cell & 255); i++)
    {
        int lamp = int(lamps.x) + int(cellAt(at + i)) * LampSize;
        vec4 where = dataAt(lamp + LampPlace), colour = dataAt(lamp + LampColour);
        vec3 way = where.xyz - p;
        float far2 = dot(way, way), edge = max(1.0 - far2 / (where.w * where.w), 0.0), wide2 = far2 + radius * radius + 0.6;
        float cone = colour.w <= -1.0 ? 1.0 : smoothstep(colour.w - 0.2, mix(colour.w, 1.0, 0.55), dot(-normalize(way), dataAt(lamp + LampAim).xyz));
        float near = edge * edge / wide2;
        // Eyes get used to a beam that is close, or spray before a head light would blaze like an explosion.
        if (colour.w > -1.0) near = min(near, 8.0 / max(max(colour.r, max(colour.g, colour.b)), 0.01));
        // Above a street lamp it takes what the road throws back. Behind a head light there is nothing of that.
        gather(beam, colour.rgb * (max(cone, colour.w > BeamCone ? 0.0 : 0.2) * near), way * inversesqrt(wide2));
    }
}

/// Returns the light that comes from all sides.
vec3 cloudLight(vec3 middle, vec3 p, float radius, vec3 toEye, out Beam beam)
{
    const vec3 upwards = vec3(0.0, 1.0, 0.0);
    const float DUSKY = 0.6;    // what a cloud throws back of lamplight beside a wall, since much of it shines through
    float high = heightOf(middle);
    beam = Beam(vec3(0.0), vec3(0.0));
    gather(beam, around(middle, upwards, PROBE_MATT, high), upwards);
    // Light bounces about in a cloud, so it is brighter in the shade than a wall is.
    if (sun.w > 0.0) gather(beam, sunlight.rgb * (0.1 + 0.5 * sunAt(p, length(p - eye.xyz))), sunFrom.xyz);
    if (lamps.z > 0.0)
    {
        // An eye that is used to the lamps sees white smoke below one no brighter than a wall there.
        Beam lamplight = Beam(vec3(0.0), vec3(0.0));
        gatherLamps(lamplight, middle, p, radius);
        float seen = DUSKY * luminance(asSeen(lamplight.colour, 0.0, GAP)) / max(luminance(lamplight.colour), 1e-5);
        beam.colour += lamplight.colour * seen;
        beam.way += lamplight.way * seen;
    }
    beam.way /= max(luminance(beam.colour), 1e-5);
    return around(middle, toEye, PROBE_MATT, high) * 0.8;
}
