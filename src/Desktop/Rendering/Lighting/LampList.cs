using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>The lit lamps near the camera, sorted by distance, with shadow maps for the first of them.</summary>
internal sealed class LampList
{
    public const int MostShadows = 8;

    private const int Most = 512;
    private const int MostGlowing = 24;

    /// <summary>How brightly the street lamps shine, from 0 to 1, before they cast shadows. By then the sun has gone.</summary>
    private const float DuskLamps = 0.78f;

    /// <summary>How brightly the street lamps shine before a head light is seen on the road, which the low sun still lights.</summary>
    private const float DuskBeams = 0.45f;

    private readonly List<Lamp> burning = [];
    private float[] distances = new float[256];
    private int[] order = new int[256];
    private readonly int[] chosen = new int[Most];

    public int Count { get; private set; }

    /// <summary>Number of lamps, from the start of the list, that glow in the haze.</summary>
    public int Glowing { get; private set; }

    public int Shadows { get; private set; }

    /// <summary>Index of the first lamp in the frame's data.</summary>
    public int First { get; private set; }

    /// <summary>Where the lamps are and how far they shine; 0 for those that are dark.</summary>
    public Vector4[] Balls { get; } = new Vector4[Most];

    /// <summary>Where the lamps shine, and the cosine of half the angle of that cone; -1 for all around.</summary>
    public Vector4[] Cones { get; } = new Vector4[Most];

    public Matrix4x4[] Sights { get; } = new Matrix4x4[MostShadows];

    public void Collect(PictureSpace picture, in Camera camera, float cityLamps, PictureQuality quality, DataStream data)
    {
        int shadows = quality.LampShadows;
        var (ofReach, ofDistance) = quality.Reflections ? (1, 1) : (ShaderConstants.PlainLampReach, ShaderConstants.PlainDistantLamps);
        var middle = camera.Place + camera.Forward * 9;
        int known = Sort(picture.Lamps, middle, cityLamps);
        Choose(known);
        Shadows = 0;
        // The street lamps are lit before the sun has gone: shadows of both would be too many draw calls, and those of weak lamps are not seen.
        float night = cityLamps > 0 ? Math.Clamp((cityLamps - DuskLamps) / 0.1f, 0, 1) : 1;
        if (night == 0) shadows = 0;
        // Beside the last daylight they are weak, or their light, which throws no shadows yet, would lie over whole squares like milk.
        float streetLamps = cityLamps * cityLamps;
        // What lies just beyond the last place must already be dark, or it would flash up there.
        float beams = Math.Clamp((cityLamps - DuskBeams) / (1 - DuskBeams), 0, 1), limit = known > Most ? distances[Most] : float.PositiveInfinity;
        float shadowLimit = ShadowLimit(shadows);
        First = data.Count;
        var rows = data.Add(Count * DataRows.LampSize);
        for (int i = 0; i < Count; i++)
        {
            var lamp = burning[order[chosen[i]]];
            float distance = distances[chosen[i]];
            var place = lamp.Transform.ShownPosition;
            float cone = lamp.ConeDegrees > 0 ? MathF.Cos(lamp.ConeDegrees * MathF.PI / 360) : -1;
            float strength = (!lamp.IsStreetLamp ? 1 : cone > ShaderConstants.BeamCone ? beams : streetLamps) * Math.Clamp((limit - distance) / 15, 0, 1);
            if (lamp.IsStreetLamp && picture.DistantLamps != null)
                strength *= Math.Clamp((DistantLamps.End * ofDistance - distance) / ofDistance / (DistantLamps.End - DistantLamps.Begin), 0, 1);
            float shadow = -1;
            if (lamp.CastsShadow && Shadows < shadows)
            {
                // A lamp loses its shadow softly before the next one takes its map.
                shadow = Shadows + 0.499f * night * Math.Clamp((shadowLimit - distance) / 4, 0, 1);
                Sights[Shadows++] = Sight(place, lamp.Transform.Forward, cone, lamp.Reach);
            }
            Balls[i] = new(place, strength > 0 ? lamp.Reach * ofReach : 0);
            Cones[i] = new(lamp.Transform.Forward, cone);
            var row = rows[(i * DataRows.LampSize)..];
            row[DataRows.LampPlace] = new(place, lamp.Reach * ofReach);
            row[DataRows.LampColour] = new(lamp.Colour * strength, cone);
            row[DataRows.LampAim] = new(lamp.Transform.Forward, shadow);
        }
    }

    private int Sort(IReadOnlyList<Lamp> lamps, Vector3 middle, float cityLamps)
    {
        burning.Clear();
        for (int i = 0; i < lamps.Count; i++)
            if (cityLamps > 0 || !lamps[i].IsStreetLamp) burning.Add(lamps[i]);
        if (distances.Length < burning.Count)
        {
            distances = new float[burning.Count * 2];
            order = new int[burning.Count * 2];
        }
        for (int i = 0; i < burning.Count; i++) (distances[i], order[i]) = (Vector3.Distance(burning[i].Transform.ShownPosition, middle), i);
        Array.Sort(distances, order, 0, burning.Count);
        return burning.Count;
    }

    /// <summary>Sorts the lamps. The nearest that cast shadows come first, since they have shadow maps and glow in the haze.</summary>
    private void Choose(int known)
    {
        int kept = Math.Min(known, Most);
        Count = 0;
        for (int i = 0; i < kept && Count < MostGlowing; i++)
            if (burning[order[i]].CastsShadow) chosen[Count++] = i;
        Glowing = Count;
        int last = Count > 0 ? chosen[Count - 1] : -1;
        for (int i = 0; i < kept; i++)
            if (i > last || !burning[order[i]].CastsShadow) chosen[Count++] = i;
    }

    private float ShadowLimit(int shadows) => shadows < Glowing ? distances[chosen[shadows]] : float.PositiveInfinity;

    /// <summary>The view matrix of a lamp's shadow map: along its cone, or downward for a point light.</summary>
    private static Matrix4x4 Sight(Vector3 place, Vector3 ahead, float cone, float reach)
    {
        const float near = 0.4f, widest = 2.75f;
        float wide = cone > 0.1f ? MathF.Min(MathF.Sqrt(1 - cone * cone) / cone, widest) : widest;
        var right = Vector3.Normalize(Vector3.Cross(MathF.Abs(ahead.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY, ahead));
        var camera = new Camera(place, ahead, right, Vector3.Cross(ahead, right), wide, wide, near, MathF.Max(reach * 1.25f, 1));
        return camera.Matrix();
    }
}
