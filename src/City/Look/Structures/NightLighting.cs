using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Structures;

/// <summary>Fades in the bulbs, the neon and the lit halls as the sun goes down.</summary>
internal sealed class NightLighting(StructureSurfaces surfaces) : Component
{
    /// <summary>Heights of the sun at which the lights start to fade in, and at which they are at full brightness.</summary>
    private const float Dusk = 0.06f, Night = -0.03f;

    /// <summary>Brightness of the lights at an hour, from 0 by day to 1 at night.</summary>
    public static float ShareAt(float hour) => Numbers.InverseLerp(Dusk, Night, SunPath.At(hour).Y);

    protected override void OnLateFrame() => surfaces.LightUp(ShareAt(World.Picture.Hour));
}
