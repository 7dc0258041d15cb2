using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards;

/// <summary>Shows rewards that have been granted.</summary>
public interface IRewardView : IView
{
    void Open(IReadOnlyList<RewardItem> items);
}
