/*
 * Paints an on-screen button as an eight-cornered plate with an icon in the middle, and offers a
 * helper that builds a whole button from this look and a TapButton. The helper returns the new
 * area without placing it, so that is left to the caller.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>Draws a round, semi-transparent on-screen button.</summary>
public sealed class TouchButtonLook : Visual
{
    public string Icon { get; set => Set(ref field, value); } = "";
    public override void Paint(IPaper paper, Vector2 size)
    {
        PaintGround(paper, size, isPressed: false);
        paper.Icon(Icon, size / 2, size.Y * 0.5f, Palette.Cloth);
    }

    public static void PaintGround(IPaper paper, Vector2 size, bool isPressed)
    {
        Span<Vector2> corners = stackalloc Vector2[8];
        for (int i = 0; i < corners.Length; i++)
        {
            // The half step puts the first corner at 22.5 degrees and the next ones 45 apart, so
            // the octagon has flat sides at the top, bottom, left and right.
            var (sine, cosine) = MathF.SinCos((i + 0.5f) * MathF.Tau / corners.Length);
            // Scaled by half the width and half the height, so an oblong area gets a stretched
            // plate that stays inside it.
            corners[i] = size / 2 + new Vector2(sine, cosine) * size / 2;
        }

        paper.Fill(corners, (isPressed ? Palette.Amber : Palette.Ink).Faded(isPressed ? 0.7f : 0.35f));
        paper.Outline(corners, Palette.Cloth.Faded(0.6f), 3);
    }
}

public static class TouchButtons
{
    /// <summary>A button for fingers that raises no command.</summary>
    public static Rectangle AddTouchButton(this SceneObject parent, string name, string icon, Action tapped)
    {
        var area = parent.AddArea(name);
        area.Object.Add(new TouchButtonLook { Icon = icon });
        area.Object.Add(new TapButton(tapped));
        return area;
    }
}
