using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Dices;

/// <summary>An animated die, with a mark while it is chosen to be rolled again.</summary>
/// <param name="place">In its row; no two move alike.</param>
public sealed class InteractableDice(int place) : Visual
{
    private const float LandSeconds = 0.3f, StartSeconds = 0.15f, Rim = 10;

    private PushButton? button;
    private int rank = place + 1;
    private bool isTumbling;

    /// <summary>Strength of the rolling motion, from 0 to 1.</summary>
    private float unrest;
    private float time;

    public bool IsSelected { get; set => Set(ref field, value); }

    public bool IsFocused => (button ??= Object.Find<PushButton>())?.State is ControlState.Focused or ControlState.Pressed;

    public void Lay() => (rank, isTumbling, unrest) = (place + 1, false, 0);

    public void Tumble() => (isTumbling, time) = (true, 0);

    /// <returns>False if it was not tumbling.</returns>
    public bool Land(int value)
    {
        bool fell = isTumbling;
        isTumbling = false;
        Set(ref rank, value);
        return fell;
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // The cursor is a plain rim. Only what is chosen flies a flag.
        if (IsFocused) paper.Plate(new(-Rim), size + new Vector2(2 * Rim), Palette.Amber);
        if (IsSelected) paper.Banner(new(8, size.Y / 2), new(size.X - 16, size.Y / 2 + 62), Palette.Teal, tail: 16);

        float beat = time * (8.5f + place * 0.7f) + place * 1.3f;
        var hop = new Vector2(MathF.Sin(beat * 0.7f) * 10, -MathF.Abs(MathF.Sin(beat)) * 44) * unrest;
        int face = isTumbling && unrest > 0.5f ? 1 + ((int)(beat / MathF.PI * 2) * 5 + place * 2) % DiceRound.Faces : rank;
        paper.Die(face, size / 2 + hop, size.X * (1 - 0.12f * unrest), MathF.Sin(beat * 1.3f) * 0.8f * unrest, IsSelected);
        if (IsSelected) paper.Icon("restart", new(size.X / 2, size.Y + 24), 30, Palette.Ink);
    }

    protected override void OnFrame()
    {
        if (!isTumbling && unrest == 0) return;
        float delta = Clock.UnscaledDelta;
        unrest = Math.Clamp(unrest + (isTumbling ? delta / StartSeconds : -delta / LandSeconds), 0, 1);
        Set(ref time, time + delta);
    }
}
