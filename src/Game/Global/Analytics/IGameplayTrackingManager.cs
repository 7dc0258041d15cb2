using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Analytics;

public interface IGameplayTrackingManager : IBean
{
    void PlayerDied();
}
