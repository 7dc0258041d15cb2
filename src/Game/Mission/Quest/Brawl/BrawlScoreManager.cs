/*
 * Adds up points for a chain of violent acts and ends the chain once ten seconds pass without a
 * new one. OnBrawlAction opens the brawl, raises the score, refills the clock and hands the score
 * to titles, record, quest and panel. OnStep runs the clock down and calls StopBrawl. A brawl runs
 * exactly while timeLeft is above zero.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Quest.Brawl;

/// <summary>Scores a brawl, which lasts as long as one blow follows the other.</summary>
[Singleton]
public sealed class BrawlScoreManager : Component, IBrawlScoreManager
{
    private const string RecordKey = "BrawlRecord";

    private const int TimeToAggressiveAction = 10;

    /// <summary>Share that each star of the police adds to a blow.</summary>
    private const float StarBonus = 0.1f;

    private readonly HashSet<BrawlTitleMessage> achieved = [];

    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private int currentScore, record;
    private float timeLeft;

    public bool BrawlIsActive() => timeLeft > 0;

    public float GetTimeLeft() => timeLeft;

    public int GetTimeToAggressiveAction() => TimeToAggressiveAction;

    public int GetRecordScore() => record;

    public void OnBrawlAction(string name)
    {
        // Nobody begins a brawl, or keeps one going, with passers-by.
        if (databaseManager.GetInfo<BrawlAction>(name) is not { Score: > 0 } act) return;
        if (!BrawlIsActive())
        {
            // Read only when a brawl opens, so GetRecordScore gives 0 before the first one.
            record = preferenceManager.LoadValue(RecordKey, 0);
            commonGameUIController.EnableBrawlPanel(true);
        }
        // Ten points at three stars give (1 + 3 * 0.1) * 10 = 13. The titles and the record below
        // compare with the new sum.
        currentScore += (int)MathF.Round((1 + policeManager.CurrentCriminalStars() * StarBonus) * act.Score);
        timeLeft = TimeToAggressiveAction;
        ShowTitle();
        if (currentScore > record) preferenceManager.SaveValue(RecordKey, record = currentScore);
        questReceiver.GetActionReceiver().QuestBrawlScoreChange(currentScore);
        commonGameUIController.ChangeBrawlScore(currentScore);
    }

    public void StopBrawl()
    {
        if (!BrawlIsActive()) return;
        (timeLeft, currentScore) = (0, 0);
        commonGameUIController.EnableBrawlPanel(false);
    }

    protected override void OnStep()
    {
        if (!BrawlIsActive()) return;
        // Tested before subtracting: if the clock reached zero here, StopBrawl would take the
        // brawl for ended and leave the panel open and the score standing.
        if (timeLeft <= Clock.Delta) StopBrawl();
        else timeLeft -= Clock.Delta;
    }

    /// <summary>Announces a title of the brawl. Each is heard once a mission, and one at a time.</summary>
    private void ShowTitle()
    {
        foreach (var title in databaseManager.GetAllInfoByType<BrawlTitleMessage>())
        {
            // Reaching the border is not enough: a border of 100 needs 101 points. Add comes
            // second, so that a title still out of reach isn't marked. A blow that passes two
            // borders leaves the second title to the next blow.
            if (title.ScoreBorder >= currentScore || !achieved.Add(title)) continue;
            commonGameUIController.ShowBrawlMessage(localizationManager.Translate(title.TitleKey));
            return;
        }
    }
}
