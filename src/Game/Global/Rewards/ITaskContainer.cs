using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Rewards;

/// <summary>Things that the player has done and not yet been paid for.</summary>
public interface ITaskContainer : IBean
{
    int GetCompleteTaskCount();
}
