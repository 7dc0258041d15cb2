using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.PopUp;

namespace Halyard.Game.Mission.Rewards;

/// <summary>The reward pop-up of a mission, which pauses the game.</summary>
public interface IGameRewardView : IRewardView
{
    void DoubleCurrentReward();

    void ToggleAdsButton(bool show);
}

public interface IGameRewardUIController : IUIController
{
    void DoubleRewardClick();

    /// <summary>Offers the rewards once more for an advert. Call it after opening the pop-up, which forgets every earlier offer.</summary>
    void SetRewardForDouble(IReadOnlyList<Reward> rewardsForDouble, string adsPlacementForDouble);

    /// <summary>Runs an action once the player has taken the reward that is shown, or at once if none is.</summary>
    void AfterReward(Action next);
}
