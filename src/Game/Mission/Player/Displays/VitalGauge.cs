using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>The base of gauges with an icon. A loss flashes for a moment.</summary>
public abstract class VitalGauge : Visual
{
    /// <summary>Outline width, thinner than elsewhere so that two gauges do not touch.</summary>
    protected const float Hem = 2;

    private const float LossStaysSeconds = 0.45f, LossGoesPerSecond = 0.9f;

    private float lost;
    private double lossGoesAt;

    public string Icon { get; set; } = "";

    public bool ShowsLoss { get; set; }

    public Colour Colour { get; set => Set(ref field, value); } = Palette.Cloth;

    /// <summary>Fraction of its room that a bar takes.</summary>
    public float Length { get; set => Set(ref field, value); } = 1;

    /// <summary>Filled share from 0 to 1. Changes too small to see do not repaint it.</summary>
    public float Share
    {
        get;
        set
        {
            const float steps = 200;
            float rounded = value <= 0 ? 0 : Math.Clamp(MathF.Ceiling(value * steps) / steps, 0, 1);
            if (rounded == field) return;
            if (ShowsLoss && rounded < field && IsRunning)
            {
                lost = Math.Max(lost, field);
                lossGoesAt = Clock.UnscaledNow + LossStaysSeconds;
            }
            field = rounded;
            Repaint();
        }
    } = 1;

    /// <summary>Share that was filled a moment ago; 0 once that has faded.</summary>
    protected float Lost => lost;

    protected Colour LossColour => Colour == Palette.Red ? Palette.Cloth : Palette.Red;

    protected override void OnFrame()
    {
        if (lost == 0 || Clock.UnscaledNow < lossGoesAt) return;
        lost -= LossGoesPerSecond * Clock.UnscaledDelta;
        if (lost <= Share) lost = 0;
        Repaint();
    }
}
