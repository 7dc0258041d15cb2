using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Activity.MiniGames;

/// <summary>Offers one kind of mini-game at its places, starts it there, and pays for each game that was won.</summary>
/// <param name="game">Its file in content/mini-games.</param>
/// <param name="read">Reads the rules from it.</param>
public abstract class AdditionalActivityProcessor<T, TRules>(string game, Func<QuestData, TRules> read)
    : Component, IActivityProcessor<T>, IMiniGamePlaces, IPostResolved
    where T : class, IAdditionalActivityObject where TRules : class, IAdditionalActivityParameters
{
    private readonly List<T> places = [];

    /// <summary>What is shown at each place: the place itself, or a sign that it rests or is closed.</summary>
    private readonly Dictionary<T, IActivityObject> offered = [];

    /// <summary>The times until which places rest after a game.</summary>
    private readonly Dictionary<T, double> restEnds = [];

    [Inject] private IPlayerActivityManager playerActivityManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IRewardManager rewardManager = null!;
    [Inject] private IGameStarsView gameStarsView = null!;
    [Inject] private IAdditionalActivityActor[] actors = [];

    private TRules rules = null!;
    private bool isActive = true;

    public abstract MiniGameKind Kind { get; }

    /// <summary>Saved key of the number of games won.</summary>
    protected abstract string ActivitySaveKey { get; }

    /// <summary>Text at a resting place where he can play on without pay; null where it is closed.</summary>
    protected virtual string? UnpaidKey => null;

    /// <summary>Text that says why nobody may play just now; null where one may.</summary>
    protected virtual string? ClosedKey => null;

    /// <summary>Saved key of the best score; null where none is kept.</summary>
    protected virtual string? RecordKey => null;

    private string BestStarsKey => "BestStars" + ActivitySaveKey;

    public void PostResolved()
    {
        rules = MiniGameRules.Load(World, game, read);
        playerActivityManager.AddListener<PlayerActivityActivate>(news => Launch(news.ActivityObject), EventContextType.Scene);
        foreach (var actor in actors) actor.AddListener<ActivityActorFinishEvent>(EndGame, EventContextType.Scene);
    }

    public void AddObject(T activityObject) => places.Add(activityObject);

    public void SetActiveProcessor(bool value) => isActive = value;

    public (IAdditionalActivityObject Place, IAdditionalActivityParameters Parameters)? FindNearest(Vector3 position)
        => places.MinBy(place => Vector3.DistanceSquared(place.ActivityPosition, position)) is { } nearest ? (nearest, rules) : null;

    /// <summary>Additional conditions for offering a place.</summary>
    protected virtual bool ObjectIsValidated(T activityObject) => true;

    /// <summary>For some seconds after a game a place pays nothing, and most are closed.</summary>
    protected void LetRest(T activityObject, float seconds) => restEnds[activityObject] = Clock.Now + seconds;

    /// <summary>Called when a game has ended at a place, before it is paid.</summary>
    protected virtual void FinishActivity(T activityObject, bool successResult, int stars) { }

    protected override void OnFrame()
    {
        var actor = currentActorProcessor.GetCurrentActor();
        bool isFree = isActive && !gameConditionManager.IsQuestActive() && actor is not IAdditionalActivityActor;
        foreach (var place in places)
        {
            // Who drives still sees what there is; who is a robot has no use for it.
            bool canPlay = isFree && (actor as IAvailableToAdditionalActivity)?.CanLaunchAdditionalActivity(place, rules) != false && ObjectIsValidated(place);
            var shown = offered.GetValueOrDefault(place);
            bool isResting = canPlay && restEnds.GetValueOrDefault(place) > Clock.Now;
            string? sign = canPlay && ClosedKey is { } reason ? reason : isResting ? UnpaidKey ?? "Back in" : null;
            if (sign == null ? shown == (canPlay ? place : null) : (shown as SignedPlace)?.OfferDescription.DescriptionKey == sign) continue;
            if (offered.Remove(place)) playerActivityManager.RemoveObject(shown!);
            else playerActivityManager.AddObject(offered[place] = sign == null ? place : new SignedPlace(place, SignOf(place, sign)));
        }
    }

    private ActivityOffer SignOf(T place, string key)
    {
        var offer = place.OfferDescription with { DescriptionKey = key };
        return key == ClosedKey ? offer with { IsOpen = false } : offer with { CountsTo = restEnds[place], IsOpen = key == UnpaidKey };
    }

    private void Launch(IActivityObject activityObject)
    {
        if ((activityObject is SignedPlace signed ? signed.Place : activityObject) is not T place || !places.Contains(place)) return;
        if (currentActorProcessor.GetCurrentActor() is IAvailableToAdditionalActivity player && player.CanLaunchAdditionalActivity(place, rules))
            player.LaunchAdditionalActivity(place, rules);
    }

    private void EndGame(ActivityActorFinishData game)
    {
        if (game.ActivityObject is not T place || !places.Contains(place)) return;
        var thresholds = rules.RewardContainer.StarThreshold;
        int stars = thresholds.GetStars(game.Score, isTimeQuest: false);
        // It is paid as the place said when he began. New stars are paid in any case, and so is what a quest has sent him to do.
        bool isPaid = restEnds.GetValueOrDefault(place) <= game.StartTime || gameConditionManager.IsQuestActive()
            || game.Success && stars > preferenceManager.LoadValue(BestStarsKey, 0);
        if (isPaid) FinishActivity(place, game.Success, stars);
        if (!game.Success) return;
        if (isPaid) Pay(game.Score);
        else rewardManager.ShowAndGiveScoreReward(stars, game.Score, thresholds.GetAllScores(), 0, [], "", isTimerQuest: false);
        ShowRecord(game.Score);
    }

    private void ShowRecord(int score)
    {
        if (RecordKey is not { } key) return;
        int best = preferenceManager.LoadValue(key, 0);
        if (best == 0 && score == 0) return;
        gameStarsView.ShowRecord(best, isBroken: score > best);
        if (score > best) preferenceManager.SaveValue(key, score);
    }

    private void Pay(int score)
    {
        int repeatCount = preferenceManager.LoadValue(ActivitySaveKey, 0), bestStars = preferenceManager.LoadValue(BestStarsKey, 0);
        rewardManager.ShowAndGiveRewardContainer(rules.RewardContainer, repeatCount, RewardedAdsPlacements.DblActiv, ref bestStars, score);
        preferenceManager.SaveValue(BestStarsKey, bestStars);
        preferenceManager.SaveValue(ActivitySaveKey, repeatCount + 1);
    }
}
