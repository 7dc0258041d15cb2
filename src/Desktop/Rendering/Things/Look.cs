using System.Numerics;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>Packs a renderer's own colours and numbers in the order in which <c>surface.glsl</c> reads them.</summary>
internal static class Look
{
    /// <summary>Number of values, without the morph target weights that may follow them.</summary>
    public const int Size = 8;

    public static Vector4[] Describe(LookValues values, Vector4[]? reused)
    {
        var look = reused ?? new Vector4[Size];
        // The fourth number of a paint says that it is there at all.
        look[0] = values.Find(LookNames.FirstPaint) is { } first ? first with { W = 1 } : default;
        look[1] = values.Find(LookNames.SecondPaint) is { } second ? second with { W = 1 } : default;
        look[2] = new(
            Number(values, LookNames.Freeze, 0), Number(values, LookNames.Heat, 0),
            Number(values, LookNames.Progress, 1), Number(values, LookNames.Glow, 1));
        look[3] = (values.Find(LookNames.ShieldColour) ?? new(0.3f, 0.7f, 1, 1)) with { W = Number(values, LookNames.Shield, 0) };
        for (int i = 0; i < 3; i++)
        {
            var place = values.Find(LookNames.HitPoints[i]) ?? default;
            look[4 + i] = place with { W = Number(values, LookNames.HitTimes[i], -1000) };
        }
        look[7] = new(Number(values, LookNames.PictureOffset, 0), Number(values, LookNames.SecondPictureOffset, 0), 0, 0);
        return look;
    }

    /// <summary>Whether the values need the richest shader; paint alone does not.</summary>
    public static bool IsSpecial(Vector4[] look) => look[2] != new Vector4(0, 0, 1, 1) || look[3].W != 0 || look[7] != Vector4.Zero;

    private static float Number(LookValues values, string name, float otherwise) => values.Find(name)?.X ?? otherwise;
}
