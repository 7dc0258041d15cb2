/*
 * Passes each PlayerBreathChangeEvent on to ShowReserve as a share of the current maximum,
 * together with the choking flag; it reads no breath before the first event.
 */
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>The breath gauge, which warns him in time.</summary>
public sealed class PlayerBreathSliderDisplay() : ReserveDisplay(Palette.Blue, shareForBlinker: 0.3f)
{
    protected override void Begin() => Listen<PlayerBreathChangeEvent>(news =>
    {
        var breath = news.BreathParameters;
        ShowReserve(breath.CurrentBreath / breath.CurrentMaxBreath, breath.IsChoked);
    });
}
