using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Activity.MiniGames;

/// <summary>Shows how long a small game still lasts. The last seconds are red.</summary>
internal sealed class GameClock(Label label)
{
    private const int HurrySeconds = 5;

    private int shown = -1;

    public bool IsShown { set => label.Object.Parent!.IsActive = value; }

    public bool IsLate => shown < HurrySeconds;

    /// <summary>Adds the clock at the upper edge of the screen.</summary>
    public static GameClock AddTo(SceneObject screen)
        => new(screen.AddLineOnDark("Time", "", Letters.Title, Palette.Cloth, Spot.Upper, 0, Metrics.Margin - 8));

    public void Show(int seconds)
    {
        if (seconds == shown) return;
        shown = seconds;
        (label.Text, label.Colour) = (Durations.Minutes(seconds), IsLate ? Palette.RedPale : Palette.Cloth);
    }
}
