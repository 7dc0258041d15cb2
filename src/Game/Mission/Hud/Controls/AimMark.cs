using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Ability;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>
/// The crosshair of aimed abilities: a hollow dot without a target, and a full one between two hooks with one. A roof above them says that he will
/// land there; what would come to him instead has its picture above them and an arrow below.
/// </summary>
public sealed class AimMark : Visual
{
    private const float Dot = 4, Ring = 6, Hook = 20, Reach = 9, Roof = 13, Picture = 38, PictureAbove = 44, Width = 4.5f, Edge = 4;
    private const int Corners = 8;

    public AimSign Sign { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Sign == AimSign.None) return;
        var middle = size / 2;
        if (Sign == AimSign.Idle)
        {
            PaintRing(paper, middle, Palette.Ink.Faded(0.75f), 7);
            PaintRing(paper, middle, Palette.Cloth, 3.5f);
            return;
        }
        PaintStrokes(paper, middle, Palette.Ink.Faded(0.75f), Width + Edge);
        PaintStrokes(paper, middle, Palette.Amber, Width);
        string picture = Sign switch { AimSign.PullPerson => "friend", AimSign.PullVehicle => "car", AimSign.PullThing => "parcel", _ => "" };
        if (picture.Length == 0) return;
        var above = middle - new Vector2(0, PictureAbove);
        paper.Icon(picture, above, Picture + Edge + 2, Palette.Ink.Faded(0.75f));
        paper.Icon(picture, above, Picture, Palette.Amber);
    }

    private static void PaintRing(IPaper paper, Vector2 middle, Colour colour, float width)
    {
        for (int i = 0; i < Corners; i++) paper.Line(middle + CornerAt(i), middle + CornerAt(i + 1), colour, width);

        static Vector2 CornerAt(int index) => Ring * new Vector2(float.CosPi(2f * index / Corners), float.SinPi(2f * index / Corners));
    }

    private void PaintStrokes(IPaper paper, Vector2 middle, Colour colour, float width)
    {
        paper.Line(middle - new Vector2(Dot / 2, 0), middle + new Vector2(Dot / 2, 0), colour, width);
        for (int side = -1; side <= 1; side += 2)
        {
            var outer = new Vector2(side * Hook, 0);
            paper.Line(middle + outer + new Vector2(0, -Reach), middle + outer + new Vector2(0, Reach), colour, width);
            paper.Line(middle + outer + new Vector2(0, Reach), middle + outer + new Vector2(-side * Reach, Reach), colour, width);
            if (Sign == AimSign.Hold) continue;
            // A roof above, or the head of an arrow that points to him.
            var (tip, end) = Sign == AimSign.Land ? (-Hook - Roof, -Hook) : (Hook + Roof, Hook);
            paper.Line(middle + new Vector2(0, tip), middle + new Vector2(side * Roof, end), colour, width);
        }
    }
}
