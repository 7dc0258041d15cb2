using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Ability;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>The crosshair of aimed abilities: a dot that a target encloses with two hooks; with a roof above them he will land.</summary>
public sealed class AimMark : Visual
{
    private const float Dot = 3, Hook = 15, Reach = 7, Roof = 10;

    public AimSign Sign { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Sign == AimSign.None) return;
        var middle = size / 2;
        PaintStrokes(paper, middle, Palette.Ink.Faded(0.75f), 7);
        PaintStrokes(paper, middle, Sign == AimSign.Idle ? Palette.Cloth.Faded(0.75f) : Palette.Amber, 3.5f);
    }

    private void PaintStrokes(IPaper paper, Vector2 middle, Colour colour, float width)
    {
        paper.Line(middle - new Vector2(Dot / 2, 0), middle + new Vector2(Dot / 2, 0), colour, width);
        if (Sign == AimSign.Idle) return;
        for (int side = -1; side <= 1; side += 2)
        {
            var outer = new Vector2(side * Hook, 0);
            paper.Line(middle + outer + new Vector2(0, -Reach), middle + outer + new Vector2(0, Reach), colour, width);
            paper.Line(middle + outer + new Vector2(0, Reach), middle + outer + new Vector2(-side * Reach, Reach), colour, width);
            if (Sign != AimSign.Land) continue;
            var top = new Vector2(0, -Hook - Roof);
            paper.Line(middle + top, middle + new Vector2(side * Roof, -Hook), colour, width);
        }
    }
}
