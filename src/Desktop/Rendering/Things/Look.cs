/*
 * Turns a renderer's named values into rows of four numbers, placed where DataRows says. Describe
 * fills the rows, writing a default for a value that is missing. IsSpecial then judges from the
 * finished rows alone and compares with those same defaults, so the two must change together.
 */
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>Packs a renderer's own colours and numbers for <c>surface.glsl</c>.</summary>
internal static class Look
{
    public static Vector4[] Describe(LookValues values, Vector4[]? reused)
    {
        // A reused array is overwritten in place and returned, so it needs at least LookSize rows.
        var look = reused ?? new Vector4[DataRows.LookSize];
        // The fourth number of a paint says that it is there at all.
        look[DataRows.LookFirstPaint] = values.Find(LookNames.FirstPaint) is { } first ? first with { W = 1 } : default;
        look[DataRows.LookSecondPaint] = values.Find(LookNames.SecondPaint) is { } second ? second with { W = 1 } : default;
        look[DataRows.LookState] = new(
            Number(values, LookNames.Freeze, 0), Number(values, LookNames.Heat, 0),
            Number(values, LookNames.Progress, 1), Number(values, LookNames.Glow, 1));
        look[DataRows.LookShield] = (values.Find(LookNames.ShieldColour) ?? new(0.3f, 0.7f, 1, 1)) with { W = Number(values, LookNames.Shield, 0) };
        for (int i = 0; i < 3; i++)
        {
            var place = values.Find(LookNames.HitPoints[i]) ?? default;
            look[DataRows.LookHits + i] = place with { W = Number(values, LookNames.HitTimes[i], -1000) };
        }
        float dentedParts = Number(values, LookNames.DentedParts, 0);
        int dents = 0;
        if (dentedParts > 0)
        {
            for (int i = 0; i < LookNames.MostDents; i++)
            {
                // Dents that are missing or whose W is not positive are skipped and the rest close
                // up: if only 0 and 2 count, they fill pairs 0 and 1.
                if (values.Find(LookNames.Dents[i]) is not { W: > 0 } place) continue;
                look[DataRows.LookDents + 2 * dents] = place;
                look[DataRows.LookDents + 2 * dents++ + 1] = values.Find(LookNames.DentPushes[i]) ?? default;
            }
        }
        // Dent rows beyond the count keep what a reused array held, so only the count tells which
        // are valid. Without dents the last number is 0 too, which lets IsSpecial find a zero row.
        look[DataRows.LookOffsets] = new(
            Number(values, LookNames.PictureOffset, 0), Number(values, LookNames.SecondPictureOffset, 0), dents, dents > 0 ? dentedParts : 0);
        look[DataRows.LookEdge] = values.Find(LookNames.Edge) ?? default;
        look[DataRows.LookHome] = values.Find(LookNames.Home) ?? default;
        return look;
    }

    /// <summary>Whether the values need the richest shader; paint alone does not.</summary>
    public static bool IsSpecial(Vector4[] look)
        => look[DataRows.LookState] != new Vector4(0, 0, 1, 1) || look[DataRows.LookShield].W != 0 || look[DataRows.LookOffsets] != Vector4.Zero
            || look[DataRows.LookEdge].W != 0;

    /// <summary>
    /// Only X of a stored value counts.
    /// </summary>
    private static float Number(LookValues values, string name, float otherwise) => values.Find(name)?.X ?? otherwise;
}
