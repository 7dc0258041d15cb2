using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Lets a bar change between two colours once a second while something runs out.</summary>
public sealed class Blinker(Colour firstColour, Colour secondColour) : Component
{
    private const double LerpPeriod = 1;

    private VitalBar? bar;
    private double startTime;
    private bool isActive;

    public void Switch(bool isOn)
    {
        if (isOn == isActive) return;
        isActive = isOn;
        startTime = Clock.UnscaledNow;
        Show(0);
    }

    protected override void OnFrame()
    {
        if (!isActive) return;
        double time = (Clock.UnscaledNow - startTime) % (2 * LerpPeriod);
        // A dozen shades are enough for a bar of this size, and each costs a picture.
        Show(MathF.Round((float)(time < LerpPeriod ? time : 2 * LerpPeriod - time) * 12) / 12);
    }

    private void Show(float share) => (bar ??= Object.Get<VitalBar>()).Colour = firstColour.Toward(secondColour, share);
}
