/*
 * Accepts lists of granted rewards and shows nothing for them.
 */
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards;

public sealed class NoRewardView : AbsentView, IRewardView
{
    public void Open(IReadOnlyList<RewardItem> items) { }
}
