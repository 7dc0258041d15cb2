using System.Numerics;
using Halyard.Engine.Picture;

namespace Halyard.Game.Content;

/// <summary>The two colours of a car's paint.</summary>
public readonly record struct VehiclePalette(Vector4 ColorRedChannel, Vector4 ColorGreenChannel);

public static class VehiclePainting
{
    /// <summary>Replaces all of a renderer's look values by a paint. Where a colour is missing, the model keeps its own.</summary>
    public static void Paint(this Renderer renderer, VehiclePalette palette)
    {
        renderer.Values.Clear();
        Set(LookNames.FirstPaint, palette.ColorRedChannel);
        Set(LookNames.SecondPaint, palette.ColorGreenChannel);

        void Set(string name, Vector4 shown)
        {
            if (shown != default) renderer.Values.Set(name, new City.Plan.PaintColour(shown.X, shown.Y, shown.Z).Light);
        }
    }
}
