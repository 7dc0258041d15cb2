using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Rewards;

/// <summary>A source of unclaimed rewards.</summary>
public interface ITaskContainer : IBean
{
    int GetCompleteTaskCount();
}
