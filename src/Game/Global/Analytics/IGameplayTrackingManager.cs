using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Analytics;

public interface IGameplayTrackingManager : IBean
{
    void PlayerDied();

    /// <summary>Seconds of game time in missions, over all runs.</summary>
    int GetTotalPlayTime();
}
