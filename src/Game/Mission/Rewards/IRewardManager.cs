using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Rewards;

/// <summary>Grants the rewards of quests, challenges, mini-games and drops. New weapons are equipped, new clothes are not.</summary>
public interface IRewardManager : IBean
{
    /// <summary>Grants the rewards, shows them in the pop-up and offers to double them, if a placement is named. Experience is a message, and is never doubled.</summary>
    void ShowAndGiveReward(int rewardExp, IReadOnlyList<Reward> questRewards, string adsPlacement);

    /// <summary>
    /// Grants the rewards of a score at once, and shows its stars. The pop-up with the rewards follows when the player has closed those.
    /// </summary>
    /// <param name="starScores">What each star takes.</param>
    void ShowAndGiveScoreReward(int stars, int score, int[] starScores, int rewardExp, IReadOnlyList<Reward> questRewards, string adsPlacement,
        bool isTimerQuest);

    /// <summary>Pays for a small game in whichever of the two ways it has.</summary>
    /// <param name="bestStars">The saved best rating, which this may raise.</param>
    void ShowAndGiveRewardContainer(ActivityReward rewardContainer, int repeatCount, string adsPlacement, ref int bestStars, int score);

    /// <summary>Grants the rewards at once, and shows them as soon as no quest runs and the player has the HUD before him.</summary>
    void GiveAndShowWhenFree(IReadOnlyList<Reward> rewards);

    /// <summary>Grants without showing anything.</summary>
    void GiveReward(IReadOnlyList<Reward> questRewards);

    void CreateNoRewardMessage(string msg);

    /// <summary>Grants, with a message on the HUD for each thing.</summary>
    void ShowAndGiveQuickReward(IReadOnlyList<Reward> rewards);
}
