using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Look;

/// <summary>Draws shapes of the HUD with an outline that keeps them readable over the city.</summary>
public static class HudCloth
{
    private const float ChordGap = 4;

    /// <summary>News rises into its place; whoever shows it does the fading.</summary>
    public static readonly Motion Hoisted = Global.Interface.Look.Moves.Hoisted with { Opacity = 1 };

    /// <summary>The keys of an action on the device in use; none for fingers. Without a situation, in the present one.</summary>
    public static Chord? ChordOf(this InputState input, string action, string? situation = null, bool isMinus = false)
        => input.LastDevice == Device.Touch
            ? null
            : KeyCaps.For(input.Bindings.Find(action, situation ?? input.Situation), input.LastDevice, isMinus);

    public static float Width(this Chord chord, float size, World world)
    {
        float width = KeyCaps.Width(chord, size, world.Input, world.Interface.Letters);
        for (int i = 0; i < chord.Held.Count; i++) width += KeyCaps.Width(chord.Held[i], size, world.Input, world.Interface.Letters) + ChordGap;
        return width;
    }

    public static float Height(this Chord chord, float size) => KeyCaps.IsStick(chord) ? size : KeyCaps.HeightOf(chord.Last, size);

    /// <returns>How wide the caps are together.</returns>
    public static float PaintChord(this IPaper paper, Chord chord, Vector2 start, float size, World world)
    {
        float x = 0;
        for (int i = 0; i < chord.Held.Count; i++)
            x += paper.PaintKey(chord.Held[i], start + new Vector2(x, 0), size, world.Input, world.Interface.Letters, hem: Metrics.Hem) + ChordGap;
        return x + paper.PaintKey(chord, start + new Vector2(x, 0), size, world.Input, world.Interface.Letters, hem: Metrics.Hem);
    }

    /// <summary>Adds a line to a card, as wide as its parts, which are centred in its height.</summary>
    public static SceneObject AddCardLine(this SceneObject card, string name, float height)
    {
        var line = card.AddLine(name, spacing: 18, align: 0.5f).Fit(height: false);
        line.Size = new(0, height);
        return line.Object;
    }

    public static void HemmedBar(this IPaper paper, Vector2 at, Vector2 size, float share, Colour colour, float behind = 0, Colour? colourBehind = null)
    {
        paper.Bar(at - new Vector2(2), size + new Vector2(4), 0, Palette.Ink, Palette.Ink);
        paper.Bar(at, size, share, colour, Palette.Ink, behind, colourBehind);
    }
}
