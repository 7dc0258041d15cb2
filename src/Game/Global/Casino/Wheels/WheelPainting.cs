using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.PopUp;

namespace Halyard.Game.Global.Casino.Wheels;

public static class WheelPainting
{
    /// <summary>Outer and inner radius at which the wheel is drawn; it is scaled from there.</summary>
    private const float Radius = 416, Face = 378;

    /// <summary>Draws a wheel with its pointer, which the pegs push aside as they pass.</summary>
    /// <param name="angle">Degrees clockwise. At half a cell's angle the first cell is under the pointer.</param>
    /// <param name="won">The cell that is lit, or -1.</param>
    public static void Wheel(this IPaper paper, IReadOnlyList<WheelItemData> items, Vector2 middle, float radius, float angle, int won)
    {
        float cell = MathF.Tau / items.Count, turn = float.DegreesToRadians(angle % 360);
        var (sine, cosine) = MathF.SinCos(cell / 2);
        paper.Enter(Matrix3x2.CreateScale(radius / Radius) * Matrix3x2.CreateTranslation(middle));
        for (int i = 0; i < items.Count; i++)
        {
            EnterCell(i);
            paper.Fill([new(0, 12), new(-Radius * sine - 4, -Radius * cosine), new(Radius * sine + 4, -Radius * cosine)], Palette.Red);
            paper.Leave();
        }

        for (int i = 0; i < items.Count; i++)
        {
            EnterCell(i);
            paper.Fill([Vector2.Zero, new(-Face * sine, -Face * cosine), new(Face * sine, -Face * cosine)],
                i == won ? Palette.Amber : i % 2 == 0 ? Palette.Cloth : Palette.ClothFolded);
            paper.Plate(new(Radius * sine - 15, -Radius * cosine + 7), new(20), Palette.Cloth, 6);
            bool hasCount = items[i].Count > 1;
            paper.Prize(items[i].Icon, new(0, hasCount ? -290 : -274), 78, isOnCloth: true);
            if (hasCount) paper.Text(VelmorUtils.FormatNumber(items[i].Count), Letters.Figure, new(0, -212), Palette.Ink, TextAlign.Centre);
            paper.Leave();
        }

        paper.Plate(new(-76), new(152), Palette.Ink, 44);
        paper.Icon("anchor", Vector2.Zero, 84, Palette.Cloth);

        float within = turn / cell % 1, pushed = Math.Max(0, (within - 0.72f) / 0.28f) + Math.Max(0, 1 - within / 0.08f);
        paper.Enter(Matrix3x2.CreateRotation(-0.55f * pushed) * Matrix3x2.CreateTranslation(0, -Radius - 8));
        paper.Fill([new(-32, -24), new(32, -24), new(32, 12), new(0, 76), new(-32, 12)], Palette.Amber, hem: 5);
        paper.Plate(new(-9, -6), new(18), Palette.Ink, 5);
        paper.Leave();
        paper.Leave();

        void EnterCell(int index) => paper.Enter(Matrix3x2.CreateRotation(turn - (index + 0.5f) * cell));
    }
}
