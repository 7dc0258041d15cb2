/*
 * Shows the arena rating and the ranks, and lets the player try again or leave. AddTo builds the
 * dialog with its four rows; on opening, the controller copies the last run's rewards and passes
 * ratings and ranks to the view, which counts the rating up frame by frame while each RankItem
 * paints its own row. The buttons and the back button all end in Leave, which closes the view and
 * hands the quest step to rewardController. On closing, the copied rewards go to the reward view.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Activity.Arena;

public interface IArenaRankView : IView
{
    /// <summary>
    /// Expects the ranks by rising threshold, as the rank handler sorts them, because each row
    /// looks at the one before it to find the next goal.
    /// </summary>
    void SetData(int oldRating, int currentRating, IReadOnlyList<RuntimeRankInfo> ranks);
}

/// <summary>The board of ranks, from which he goes at it again or leaves. What a new rank brings has been granted before; it is shown on the way out.</summary>
public sealed class ArenaRankUIController : PausingUIController, IBean, IQuestManagerSettable
{
    [Inject] private ArenaManager arenaManager = null!;
    [Inject] private IArenaRankView view = null!;
    [Inject] private IGameRewardView rewardView = null!;
    [Inject] private IGameRewardUIController rewardController = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    private readonly List<RewardItem> uiRewards = [];
    private IQuestManager questManager = null!;
    /// <summary>
    /// Id from the latest quest event, kept because a retry may come when no quest is active any
    /// more. Empty until the first event.
    /// </summary>
    private string lastQuest = "";

    public void SetQuestManager(IQuestManager manager)
    {
        questManager = manager;
        questManager.AddListener<QuestEvent>(quest => lastQuest = quest.QuestId, EventContextType.Scene);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        uiRewards.Clear();
        // Copied, because the rank handler clears and refills its own list at the end of each run.
        uiRewards.AddRange(arenaManager.LastRewards);
        arenaManager.GetRating(out int before, out int now);
        view.SetData(before, now, arenaManager.GetLastRunRankResult());
    }

    public override void OnClose()
    {
        // A second close must not show the rewards again.
        if (!IsOpened) return;
        base.OnClose();
        // Passes a new collection, since uiRewards is emptied right after.
        if (uiRewards.Count > 0) rewardView.Open([.. uiRewards]);
        uiRewards.Clear();
    }

    public void RetryButtonClicked() => Leave(needRestart: true);

    public void OkButtonClicked() => Leave(needRestart: false);

    /// <summary>Leaves the arena. Whoever has beaten all waves has no quest any more that could be aborted.</summary>
    private void Leave(bool needRestart)
    {
        view.Close();
        rewardController.AfterReward(() =>
        {
            // An active quest is aborted, with or without a restart. With none active, a retry
            // starts the last quest by its id, and leaving needs no further step.
            if (gameConditionManager.IsQuestActive()) questManager.AbortCurrentQuest(needRestart);
            else if (needRestart) questManager.StartQuest(lastQuest);
        });
    }
}

public sealed class ArenaRankView : BaseView, IArenaRankView, IBackButtonListener
{
    private const int Rows = 4;

    /// <summary>Seconds in which the rating counts up.</summary>
    private const float CountTime = 1.2f, MaxAnimationTime = 1.6f;

    [Inject] private ArenaRankUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly RankItem[] rankItems = new RankItem[Rows];
    private Label ratingCurrentValue = null!, ratingAddValue = null!;
    private double startAnimationTime;
    private bool animationInProgress;
    private int initialRating, targetRating;

    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("ArenaRanks", 980);
        cover.Add(new ArenaRankUIController());
        var view = cover.Add(new ArenaRankView());
        banner.AddLabel("Title", "Arena/Ranks", Letters.Heading, Palette.Ink, align: TextAlign.Centre);
        var rating = banner.AddArea("Rating");
        rating.Size = new(0, 84);
        view.ratingCurrentValue = rating.Object.AddLabel("Now", "", Letters.Title, Palette.Ink, align: TextAlign.Centre);
        Sewing.AreaOf(view.ratingCurrentValue).Place(Spot.Middle, 0, 0, 400, 80);
        view.ratingAddValue = rating.Object.AddLabel("More", "", Letters.Heading, Palette.TealDeep);
        Sewing.AreaOf(view.ratingAddValue).Place(Spot.Middle, 250, 4, 200, 60);
        for (int i = 0; i < Rows; i++)
        {
            var row = banner.AddArea($"Rank{i + 1}");
            row.Size = new(0, 76);
            // Row i later shows rank i, so the order of creation is the order on the board.
            view.rankItems[i] = row.Object.Add(new RankItem());
        }
        var answers = banner.AddAnswers();
        // The controller is looked up through the view at the click, not captured here, so the
        // handler uses whatever has been injected by then.
        var again = answers.AddButton("ArenaAgain", "Arena/Again", () => view.controller.RetryButtonClicked(), Weight.Main);
        answers.AddButton("ArenaLeave", "Arena/Leave", () => view.controller.OkButtonClicked());
        cover.Add(new FocusScope { First = again });
    }

    public override IUIController? GetCurrentController() => controller;

    public override ViewType GetViewType() => ViewType.PopUp;

    public void BackButtonClicked(bool isSceneContext) => controller.OkButtonClicked();

    public void SetData(int oldRating, int currentRating, IReadOnlyList<RuntimeRankInfo> ranks)
    {
        // A different count is only logged. The loop below stops at the shorter of the two, so
        // surplus ranks are not shown and surplus rows are left as they were.
        if (ranks.Count != Rows) World.Log.Error("ArenaRankView can display only 4 items");
        (initialRating, targetRating, startAnimationTime, animationInProgress) = (oldRating, currentRating, Clock.UnscaledNow, true);
        for (int i = 0; i < Math.Min(Rows, ranks.Count); i++)
        {
            // Rows beyond the next goal get a rating of 0, which leaves them without progress.
            // With thresholds 100, 300, 600 and 1000 and a rating of 350, the first three rows get
            // 350, since 300 is below it, and the last gets 0, since 600 is not.
            bool isNext = i == 0 || ranks[i - 1].Info.RankThreshold < currentRating;
            rankItems[i].Show(ranks[i], localizationManager.Translate(ranks[i].Info.TitleKey), isNext ? currentRating : 0);
        }
        // Puts the old rating up at once, before the first frame of the count.
        ShowRating(initialRating);
    }

    protected override void OnFrame()
    {
        if (!animationInProgress) return;
        // Must use the same unscaled clock as SetData, so that the count does not depend on the
        // speed of game time.
        float passed = (float)(Clock.UnscaledNow - startAnimationTime);
        // Set before the figure is drawn, so the frame that ends the animation still updates the
        // text once.
        animationInProgress = passed < MaxAnimationTime;
        // Halfway through CountTime, at 0.6 seconds, a count from 100 to 200 shows 150; at 1.2
        // seconds it reaches 200.
        ShowRating((int)MathF.Round(Numbers.SmoothStep(initialRating, targetRating, passed / CountTime)));
    }

    private void ShowRating(int shown)
    {
        // The second label holds what is still to be added. Counting from 100 to 180, a shown 130
        // stands beside +50, and the addition vanishes at 180.
        ratingCurrentValue.Text = $"{shown}";
        ratingAddValue.Text = shown < targetRating ? $"+{targetRating - shown}" : "";
    }

    /// <summary>The row of a rank: its rewards, and the progress toward it.</summary>
    private sealed class RankItem : Visual
    {
        private const float Left = 84, PrizeWidth = 146, FigureWidth = 150;

        private RuntimeRankInfo? rank;
        private string title = "";
        private int rating;

        /// <param name="rating">His rating, if he has reached this rank or it is the next.</param>
        public void Show(RuntimeRankInfo rank, string title, int rating)
        {
            (this.rank, this.title, this.rating) = (rank, title, rating);
            // The fields are read only in Paint, so a change has to ask for a new painting.
            Repaint();
        }

        public override void Paint(IPaper paper, Vector2 size)
        {
            // Nothing to draw until Show has been called for this row.
            if (rank == null) return;
            int threshold = rank.Info.RankThreshold;
            // SetData passes 0 for rows further off, so only a row with a rating and a rank not
            // yet obtained is marked as the goal.
            bool isNext = rating > 0 && !rank.RankObtained;
            // Painted first, so that the icon, texts and bar lie on top of it.
            if (isNext) paper.Plate(new(-14, -8), size + new Vector2(28, 12), Palette.AmberPale, 8);
            // The last battle is asked first, because a rank just won also counts as obtained and
            // would otherwise look like an old one.
            var colour = rank.ObtainedInLastBattle ? Palette.Amber : rank.RankObtained ? Palette.Teal : Palette.ClothFolded;
            paper.Icon("star", new(32, size.Y / 2), rank.ObtainedInLastBattle ? 68 : 54, colour);
            Write(paper, title, Letters.Lead, new(Left, 26), Palette.Ink, TextAlign.Start, 240);
            for (int i = 0; i < rank.Rewards.Count; i++)
            {
                // Prizes are set flush right in their order. With a width of 900 and two of them,
                // they begin at 608 and 754.
                var (prize, x) = (rank.Rewards[i], size.X - PrizeWidth * (rank.Rewards.Count - i));
                paper.Prize(prize.Icon, new(x + 24, 24), 38, isOnCloth: true);
                if (prize.IsPlural)
                    Write(paper, VelmorUtils.FormatNumber(prize.Amount), Letters.Note, new(x + 66, 24), Palette.Ink, TextAlign.Start, PrizeWidth - 66);
            }
            // The cast avoids whole-number division: 350 of 600 fills about 0.58 of the bar, and a
            // rating above the threshold is held at 1.
            paper.Bar(new(Left, size.Y - 24), new(size.X - Left - FigureWidth - 10, 14), Math.Clamp(rating / (float)threshold, 0, 1),
                rank.RankObtained ? Palette.TealDeep : Palette.Ink, Palette.ClothFolded);
            // The goal shows progress, such as 350 / 600, the other rows just their threshold.
            Write(paper, isNext ? $"{rating} / {threshold}" : $"{threshold}", Letters.Note, new(size.X, size.Y - 17),
                isNext ? Palette.Ink : Palette.ClothQuiet, TextAlign.End, FigureWidth);
        }
    }
}
