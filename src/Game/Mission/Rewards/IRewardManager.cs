using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Rewards;

/// <summary>Pays for quests, challenges, mini-games and drops. The hero takes a new weapon in hand, but keeps his clothes on.</summary>
public interface IRewardManager : IBean
{
    /// <summary>Grants the rewards, shows them in the pop-up and offers to double them. Experience is a message, and is never doubled.</summary>
    void ShowAndGiveReward(int rewardExp, IReadOnlyList<Reward> questRewards, string adsPlacement);

    /// <summary>Grants without showing anything.</summary>
    void GiveReward(IReadOnlyList<Reward> questRewards);

    void CreateNoRewardMessage(string msg);

    /// <summary>Grants, with a message on the HUD for each thing.</summary>
    void ShowAndGiveQuickReward(IReadOnlyList<Reward> rewards);
}
