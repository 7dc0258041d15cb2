using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>A gauge of something that regenerates. It is shown while it is not full, and blinks red before it is empty.</summary>
public abstract class ReserveDisplay(Colour colour, float shareForBlinker) : VitalDisplay
{
    /// <summary>Seconds from one colour to the other.</summary>
    private const float LerpPeriod = 1;

    /// <summary>Number of shades between the colours: enough for a gauge of this size, and each costs a picture.</summary>
    private const int Shades = 12;

    private double? lowSince;

    /// <param name="isSpent">It blinks until this is over, however much has come back.</param>
    protected void ShowReserve(float share, bool isSpent)
    {
        Show(share, isSeen: share < 1);
        if (isSpent || share <= shareForBlinker) lowSince ??= Clock.UnscaledNow;
        else lowSince = null;
    }

    protected override void OnFrame()
    {
        float redness = lowSince is { } start ? 1 - Numbers.PingPong((float)(Clock.UnscaledNow - start) / LerpPeriod, 1) : 0;
        Gauge.Colour = colour.Toward(Palette.Red, MathF.Round(redness * Shades) / Shades);
    }
}
