using Halyard.Game.Bindora;
using Halyard.Game.Mission.Hud;
namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The score for a quest's stars.</summary>
internal sealed class QuestScoreHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    public int Score { get; set; }

    public override void AddScore(int score) => Score += score;

    public override void FinishMiniGame(bool result, int score) => Score += result ? score : 0;

    public override void ResetHelper() => Score = 0;
}

/// <summary>Sums up the brawl points of a quest, with a factor of 1.5.</summary>
internal sealed class BrawlQuestHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    private const float ScoreMultiplier = 1.5f;

    [Inject] private ICommonGameView commonGameView = null!;

    private int score;

    /// <summary>Shows and answers the new total.</summary>
    public int ChangeBrawlScore(int value)
    {
        score += (int)(value * ScoreMultiplier);
        commonGameView.DisplayQuestScore(score);
        return score;
    }

    public override void ResetHelper() => score = 0;
}
