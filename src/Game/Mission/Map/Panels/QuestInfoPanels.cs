/*
 * Holds three cards that build on each other: a quest with rewards and buttons, a race that adds
 * the scores for stars, and a fight that adds a rank of weapons. Each RepaintPanel runs the one
 * below it first, then casts the same info to the type it needs, so an info of the wrong kind
 * throws. The active flags of the route button and the missing text serve as state: ShowStart
 * reads them, and so runs after either has changed.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Map.Screen;

namespace Halyard.Game.Mission.Map.Panels;

/// <summary>The details of a quest: what it pays, and buttons to start, or to restart and abort a running one.</summary>
public class QuestInfoPanel : BaseMapInfoPanel
{
    /// <summary>
    /// Only grows: rows are kept for later quests and hidden when not needed.
    /// </summary>
    private readonly List<InfoRow> rewardRows = [];
    private readonly SceneObject rewardPlace, showWayButton, restartQuestButton, abortQuestButton;
    private readonly Label missing;
    private readonly PushButton startQuestButton;

    public QuestInfoPanel(SceneObject banner, Func<IMapUIController> controller, string name = "Quest") : base(banner, name)
    {
        // Created before the rewards and buttons, so the rows that derived constructors add later
        // still stand above those.
        Rows = Root.AddColumn("Rows", spacing: 8).Fit(width: false).Object;
        rewardPlace = Root.AddColumn("Rewards", spacing: 8, new(0, 0, 0, 12)).Fit(width: false).Object;
        missing = Root.AddLabel("Missing", "", Letters.Body, Palette.RedDeep, wraps: true);
        startQuestButton = Root.AddButton("StartQuest", "Start quest", () => controller().StartMissionClicked(), Weight.Main, isOnCloth: true);
        showWayButton = AddWayButton(controller);
        restartQuestButton = Root.AddButton("RestartQuest", "Restart quest", () => controller().RestartCurrentQuest(), isOnCloth: true).Object;
        abortQuestButton = Root.AddButton("AbortQuest", "Give up quest", () => controller().AbortCurrentQuest(), Weight.Danger,
            isOnCloth: true).Object;
    }

    /// <summary>Place for what is known besides the rewards.</summary>
    protected SceneObject Rows { get; }

    public override void RepaintPanel(IBaseMapInfo info)
    {
        base.RepaintPanel(info);
        var quest = (IQuestMapInfo)info;
        var rewards = quest.Rewards;
        (missing.Text, missing.Object.IsActive) = (quest.Missing, quest.Missing != "");
        // Uses the route button as the last ViewQuestButtons left it, since a repaint does not
        // reset it. While a quest is running, the start button therefore stays hidden.
        ShowStart();
        while (rewardRows.Count < rewards.Count) rewardRows.Add(AddRow(rewardPlace, ""));
        // Runs over the rows, not the rewards, to hide leftovers: after a quest with three
        // rewards, one with a single reward hides rows 1 and 2.
        for (int i = 0; i < rewardRows.Count; i++)
        {
            var row = rewardRows[i];
            row.Object.IsActive = i < rewards.Count;
            if (i >= rewards.Count) continue;

            var reward = rewards[i];
            (row.Icon, row.Words, row.Figure) = (reward.Icon, reward.LocalizedTitle, reward.IsPlural ? VelmorUtils.FormatNumber(reward.Amount) : "");
        }
    }

    /// <summary>
    /// With a quest running, restart replaces the route and start buttons, and giving up is offered
    /// only if allowed. Without one, canGiveUp has no effect.
    /// </summary>
    public override void ViewQuestButtons(bool hasQuest, bool canGiveUp)
    {
        (showWayButton.IsActive, restartQuestButton.IsActive, abortQuestButton.IsActive) = (!hasQuest, hasQuest, hasQuest && canGiveUp);
        ShowStart();
    }

    /// <summary>Shows the button to start unless something is missing: with both, a long card would reach below the bar of keys.</summary>
    private void ShowStart() => startQuestButton.Object.IsActive = showWayButton.IsActive && !missing.Object.IsActive;
}

/// <summary>A race, with what the stars need.</summary>
public class RaceQuestInfoPanel : QuestInfoPanel
{
    private readonly InfoRow[] starsTimeText = new InfoRow[3];
    /// <summary>
    /// The label for each measure; a repaint shows at most one of them.
    /// </summary>
    private readonly Dictionary<StarMeasure, SceneObject> measures = [];

    public RaceQuestInfoPanel(SceneObject banner, Func<IMapUIController> controller, string name = "Race") : base(banner, controller, name)
    {
        AddMeasure(StarMeasure.TimeTaken, "Stars/TimeTaken");
        AddMeasure(StarMeasure.TimeOfWinner, "Stars/TimeOfWinner");
        AddMeasure(StarMeasure.TimeLeft, "Stars/TimeLeft");
        AddMeasure(StarMeasure.Points, "Stars/Points");
        // Row i carries i + 1 stars, so Scores[0] stands beside one star and Scores[2] beside
        // three.
        for (int i = 0; i < starsTimeText.Length; i++) (starsTimeText[i] = AddRow(Rows, "star")).IconCount = i + 1;

        void AddMeasure(StarMeasure measure, string key)
            => measures.Add(measure, Rows.AddLabel($"{measure}", key, Letters.Body, Palette.Ink, wraps: true).Object);
    }

    public override void RepaintPanel(IBaseMapInfo info)
    {
        base.RepaintPanel(info);
        var rated = (IRatedMapInfo)info;
        // Without scores no label is shown either, as it would head an empty list.
        foreach (var (measure, label) in measures) label.IsActive = measure == rated.Measure && rated.Scores.Length > 0;
        // Goes by the three fixed rows: missing scores hide their rows, and a fourth score would
        // not be shown.
        for (int i = 0; i < starsTimeText.Length; i++)
        {
            var row = starsTimeText[i];
            row.Object.IsActive = i < rated.Scores.Length;
            if (!row.Object.IsActive) continue;

            row.Figure = rated.Measure == StarMeasure.Points ? $"{rated.Scores[i]}" : Durations.Minutes(rated.Scores[i]);
            // With 2 stars, rows 0 and 1 are amber and row 2 keeps the dull colour.
            row.IconColour = i < rated.Stars ? Palette.Amber : Palette.ClothFolded;
        }
    }
}

/// <summary>A fight against the clock: a race's panel with the required rank of weapons.</summary>
public sealed class FarmQuestInfoPanel : RaceQuestInfoPanel
{
    private readonly InfoRow rank;

    /// <summary>
    /// The base constructors have already added their rows, so the rank stands below the star
    /// scores.
    /// </summary>
    public FarmQuestInfoPanel(SceneObject banner, Func<IMapUIController> controller) : base(banner, controller, "Farm")
        => rank = AddRow(Rows, "pistol", "Difficulty");

    public override void RepaintPanel(IBaseMapInfo info)
    {
        base.RepaintPanel(info);
        rank.Tier = ((FarmQuestInfo)info).WeaponTier;
        // A fight without a required rank hides the whole row, label included, rather than leaving
        // its end blank.
        rank.Object.IsActive = rank.Tier != WeaponTier.NoneTier;
    }
}
