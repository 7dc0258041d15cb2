/*
 * Grants rewards through the storage manager and decides when and how the player sees them. Give
 * is the core of the pop-up paths: it pays at once and returns an action that shows the result,
 * which runs either immediately or when the stars view closes. Rewards that must wait for a quiet
 * moment are paid as well, but their items go into a queue that OnFrame empties. Quick rewards
 * bypass both and become HUD messages.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Rewards;

public sealed class RewardManager : Component, IRewardManager
{
    private const string ExperienceKey = "ExperienceGained";
    /// <summary>
    /// Goes with each grant in this class, so a change here affects quests, drops and silent grants
    /// alike.
    /// </summary>
    private const AutoEquip Equips = AutoEquip.Weapons;

    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private IGameRewardUIController gameRewardUIController = null!;
    [Inject] private IGameStarsView gameStarsView = null!;
    [Inject] private IGameStarsUIController gameStarsUIController = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    /// <summary>Granted rewards that the player has not been shown yet.</summary>
    private readonly Queue<IReadOnlyList<RewardItem>> waiting = new();

    /// <summary>
    /// The last pair of brackets runs the action that Give returns. Without it the rewards would be
    /// paid but not shown.
    /// </summary>
    public void ShowAndGiveReward(int rewardExp, IReadOnlyList<Reward> questRewards, string adsPlacement) => Give(rewardExp, questRewards, adsPlacement)();

    public void ShowAndGiveScoreReward(int stars, int score, int[] starScores, int rewardExp, IReadOnlyList<Reward> questRewards, string adsPlacement,
        bool isTimerQuest)
    {
        var show = Give(rewardExp, questRewards, adsPlacement);
        gameStarsView.Open();
        gameStarsView.ShowStarScores(starScores, isTimerQuest);
        (gameStarsUIController.ActivateStars, gameStarsUIController.Score, gameStarsUIController.IsTimerQuest) = (stars, score, isTimerQuest);
        gameStarsUIController.AddListener<CloseGameStarsViewEvent>(Closed, EventContextType.Scene);

        void Closed(GameStarsViewEventParameters _)
        {
            // Unsubscribes first, or closing the stars of a later game would show these rewards
            // again.
            gameStarsUIController.RemoveListener<CloseGameStarsViewEvent>(Closed, EventContextType.Scene);
            show();
        }
    }

    public void ShowAndGiveRewardContainer(ActivityReward rewardContainer, int repeatCount, string adsPlacement, ref int bestStars, int score)
    {
        if (!rewardContainer.WorkWithScore)
        {
            // The count is used directly as an index, so it must lie within CommonRewards. This
            // branch leaves bestStars as it was.
            ShowAndGiveReward(rewardContainer.CommonRewards[repeatCount].RewardExp, rewardContainer.CommonRewards[repeatCount].Rewards, adsPlacement);
            return;
        }
        int stars = rewardContainer.StarThreshold.GetStars(score, isTimeQuest: false);
        // Needs the best rating from before this game, so it must come ahead of the next line.
        // With a best of 1 and 3 stars now, it gets 3 and 1, and only then does the best rise to
        // 3. A later result of 2 leaves it at 3.
        var reward = rewardContainer.StarThreshold.CalculateStarsRewardContainer(stars, bestStars);
        bestStars = Math.Max(bestStars, stars);
        ShowAndGiveScoreReward(stars, score, rewardContainer.StarThreshold.GetAllScores(), reward.RewardExp, reward.Rewards, adsPlacement, isTimerQuest: false);
    }

    public void GiveReward(IReadOnlyList<Reward> questRewards) => storageManager.GiveRewards(questRewards, Equips);

    public void GiveAndShowWhenFree(IReadOnlyList<Reward> rewards) => waiting.Enqueue(storageManager.GiveRewards(rewards, Equips));

    public void CreateNoRewardMessage(string msg) => commonGameUIController.CreateInGameMessage(msg, MessageType.Item);

    public void ShowAndGiveQuickReward(IReadOnlyList<Reward> rewards)
    {
        // Messages are built from the items that the storage manager returns, not from the rewards
        // that were asked for.
        foreach (var item in storageManager.GiveRewards(rewards, Equips))
            commonGameUIController.CreateInGameMessage($"+{item.Amount}", MessageType.Collect, item.Icon);
    }

    protected override void OnFrame()
    {
        // Dequeue runs only once all four conditions hold, so a reward keeps its place while time
        // stands still, the HUD is away or a quest runs. At most one leaves the queue in a frame,
        // oldest first.
        if (waiting.Count > 0 && Clock.Scale > 0 && commonGameView.IsActive() && !gameConditionManager.IsQuestActive()) gameRewardView.Open(waiting.Dequeue());
    }

    /// <summary>Grants rewards at once, so that nothing is lost when the player quits, and returns what shows them.</summary>
    private Action Give(int rewardExp, IReadOnlyList<Reward> rewards, string adsPlacement)
    {
        var given = storageManager.GiveRewards(rewards, Equips);
        if (rewardExp > 0) expManager.AddExperience(rewardExp);
        // The action keeps the granted items, so a pop-up that opens later still shows what was
        // really paid.
        return () =>
        {
            gameRewardView.Open(given);
            // An empty placement means no offer, and so does a grant without any plural item. The
            // offer gets the rewards as they were requested, while the pop-up gets the granted
            // items.
            if (adsPlacement != "" && given.Any(item => item.IsPlural)) gameRewardUIController.SetRewardForDouble(rewards, adsPlacement);
            // Matches the check above: experience of 0 or less is neither added nor announced.
            if (rewardExp < 1) return;
            commonGameUIController.CreateInGameMessage(localizationManager.Translate(new LocalizationManager.String(ExperienceKey, [rewardExp])), MessageType.Experience);
        };
    }
}
