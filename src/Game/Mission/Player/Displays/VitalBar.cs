using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>A small sign with a bar. What was just lost flashes for a moment, so that the eye catches how much it was.</summary>
public sealed class VitalBar : Visual
{
    private const float Start = 34, LossStaysSeconds = 0.45f, LossGoesPerSecond = 0.9f;

    /// <summary>Thinner than elsewhere, so that the signs of two rows do not touch.</summary>
    private const float Hem = 2;

    private float share = 1;
    private float lost;
    private double lossGoesAt;
    private Colour colour = Palette.Cloth;

    public required string Icon { get; init; }
    public float Thickness { get; init; } = 14;
    public bool ShowsLoss { get; init; }

    public Colour Colour { get => colour; set => Set(ref colour, value); }

    /// <summary>From 0 to 1. Changes that nobody could see are no reason to paint again.</summary>
    public float Share
    {
        get => share;
        set
        {
            const float steps = 200;
            float rounded = value <= 0 ? 0 : Math.Clamp(MathF.Ceiling(value * steps) / steps, 0, 1);
            if (rounded == share) return;
            if (ShowsLoss && rounded < share && IsRunning)
            {
                lost = Math.Max(lost, share);
                lossGoesAt = Clock.UnscaledNow + LossStaysSeconds;
            }
            share = rounded;
            Repaint();
        }
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = size.Y / 2;
        var (at, extent) = (new Vector2(Start, middle - Thickness / 2), new Vector2(size.X - Start, Thickness));
        paper.Icon(Icon, new(11, middle), 21, Palette.Cloth, Hem);
        paper.Bar(at - new Vector2(Hem), extent + new Vector2(2 * Hem), 0, Palette.Ink, Palette.Ink);
        paper.Bar(at, extent, share, colour, Palette.Ink, lost, colour == Palette.Red ? Palette.Cloth : Palette.Red);
    }

    protected override void OnFrame()
    {
        if (lost == 0 || Clock.UnscaledNow < lossGoesAt) return;
        lost -= LossGoesPerSecond * Clock.UnscaledDelta;
        if (lost <= share) lost = 0;
        Repaint();
    }
}
