using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>A gauge that runs clockwise round its icon. Like all that is round on the screen it has eight corners.</summary>
public sealed class VitalRing : VitalGauge
{
    private const int Corners = 8;

    /// <summary>Shares of the whole width.</summary>
    private const float Hole = 0.66f, SignSize = 0.38f;

    public override void Paint(IPaper paper, Vector2 size)
    {
        var middle = size / 2;
        float radius = size.Y / 2 - Hem;
        FillSlice(paper, middle, radius, 1, Palette.InkRaised, Hem);
        if (Lost > Share) FillSlice(paper, middle, radius, Lost, LossColour);
        if (Share > 0) FillSlice(paper, middle, radius, Share, Colour);
        FillSlice(paper, middle, radius * Hole, 1, Palette.Ink);
        paper.Icon(Icon, middle, size.Y * SignSize, Palette.Cloth);
    }

    /// <summary>Fills a slice of the ring, clockwise from the top.</summary>
    private static void FillSlice(IPaper paper, Vector2 middle, float radius, float share, Colour colour, float hem = 0)
    {
        Span<Vector2> points = stackalloc Vector2[Corners + 3];
        int count = 0;
        for (float corner = 0.5f / Corners; corner < share; corner += 1f / Corners) points[count++] = middle + OnRim(corner) * radius;
        if (share < 1)
        {
            points[count++] = middle + OnRim(share) * radius;
            points[count++] = middle;
            points[count++] = middle + OnRim(0) * radius;
        }

        paper.Fill(points[..count], colour, hem);
    }

    private static Vector2 OnRim(float share)
    {
        float fromMiddleOfSide = (share - MathF.Round(share * Corners) / Corners) * MathF.Tau;
        var (sine, cosine) = MathF.SinCos(share * MathF.Tau);
        return new Vector2(sine, -cosine) / MathF.Cos(fromMiddleOfSide);
    }
}
