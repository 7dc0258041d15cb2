using System.Numerics;
using Halyard.Engine.Routines;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Quest;

/// <summary>
/// Prepares the start of a quest: the offer at its start point, the way there, its conditions, the question before it and the visit to the shop.
/// </summary>
internal sealed class QuestStarter(QuestManager quests, QuestMapPointsContainer mapPoints, QuestArchetypeWatch archetypes) : ISubBean, IPostInject
{
    /// <summary>Metres from a start point within which its quest is offered.</summary>
    private const float ActivateQuestDistance = 2;

    /// <summary>The same at the wheel, where he is told to get out: his vehicle does not fit between what stands round the flag.</summary>
    private const float DriversDistance = 6;

    /// <summary>Metres from its start within which the next step of a tutorial begins where he is.</summary>
    private const float WithinSight = 60;

    /// <summary>Metres above the ground from which on a jump counts as a fall.</summary>
    private const float HighUp = 5;

    private const int NoOffer = -1;

    private const string WaitsKey = "QuestWaits", NoLongerWaitsKey = "QuestNoLongerWaits";
    private const string PostponedKey = "PostponedQuestKey";
    private const string WantedKey = "NoQuestWhileWanted", FallingKey = "NoQuestWhileFalling";

    [Inject] private BindoraContext context = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IQuestPlaces places = null!;
    [Inject] private IActivityOfferPanel activityOfferPanel = null!;
    [Inject] private IConfirmDialogView confirmDialogView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IFilmManager filmManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IGamble[] gambles = [];

    /// <summary>The quest at whose start point the hero stands. It is offered, or tried, once a visit.</summary>
    private QuestRecord? lastOfferQuest;

    private int activityOfferId = NoOffer;

    /// <summary>Whether he has come to that point at the wheel. What he was told to get out for is then offered beside his vehicle.</summary>
    private bool hasDrivenThere;

    /// <summary>The game of the casino that this quest opens, and whether that is closed for now.</summary>
    private IGamble? offeredGame;
    private bool isGameClosed;

    private QuestPoint? teleportPoint;

    /// <summary>Whether a quest that he has accepted waits until he stands beside his vehicle.</summary>
    private bool startsOnceOut;

    /// <summary>A quest that was selected while the hero was down, under arrest or in a cutscene. Saved, since he may quit the game in his cell.</summary>
    private QuestRecord? PostponedQuest
    {
        get;
        set
        {
            preferenceManager.SaveValue(PostponedKey, (field = value)?.QuestId ?? "");
            if (value != null) preferenceManager.EmergencySave();
        }
    }

    /// <summary>Where the hero stood when a menu brought him to the start of a quest; null for one that he walked up to.</summary>
    public Standpoint? WayBack { get; private set; }

    /// <summary>The quest that waits while the player is in the shop.</summary>
    public QuestRecord? PreparedQuest { get; private set; }

    private bool IsHeroFree
        => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive && filmManager.Current == null && !loadingUIController.IsOpened;

    /// <summary>Whether he is about to stand beside his vehicle. Through a talk he would stay as he is, with a hand at its door.</summary>
    private bool IsGettingOut => currentActorProcessor.GetCurrentActor() is IGetOutFromCarPlayerActor;

    /// <summary>Whether a quest can begin in a prisoner's cell, since it has no start point and leads nowhere else.</summary>
    private bool BeginsInCell(QuestRecord quest)
        => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Arrested && quest.StartPoint == null && !mapPoints.IsElsewhere(quest);

    private bool IsFalling
        => currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor or IFreeFallPlayerActor && !currentActorProcessor.GetCurrentActor().IsOnGround()
            && !quests.World.Physics.Ray(playerManager.GetPlayerPosition(), -Vector3.UnitY, HighUp, playerManager.GetGroundedLayerMask()).Found;

    public void PostInject()
    {
        activityOfferPanel.AddListener<AcceptOfferEvent>(accepted =>
        {
            if (accepted.AcceptedOfferId == activityOfferId && lastOfferQuest is { } quest) StartHere(quest);
        }, EventContextType.Scene);
        // A quest at whose start he appears begins behind the loading screen, or its marker would flash up.
        loadingUIController.AddListener<LoadingEvent>(loading =>
        {
            if (!loading.HasLoading && quests.CurrentQuest == null) TryToActivateQuest();
        }, EventContextType.Scene);
        // The player may leave the shop by other doors than its two buttons.
        canvasManager.AddListener<PauseDeactivateEvent>(_ => quests.StartRoutine(DropWhatStillWaits()), EventContextType.Scene);
    }

    /// <param name="isConfirmed">The player tries again and has answered the question before it.</param>
    public void Start(QuestRecord quest, bool isConfirmed = false)
    {
        RefuseSecond(quest);
        var earlier = PostponedQuest;
        // What a prisoner does meanwhile doesn't take back the promise for when he is free.
        if (!BeginsInCell(quest)) PostponedQuest = null;
        if (!isConfirmed) WayBack = null;
        if (quest.IsOver(globalQuestManager)) return;
        if (!IsHeroFree && !BeginsInCell(quest))
        {
            PostponedQuest = quest;
            TellInMenu(WaitsKey, replaced: earlier == quest ? null : earlier);
            return;
        }
        if (FindHindrance(quest) is { } hindrance && TellInMenu(hindrance)) return;
        teleportPoint = quest.IsNeedTeleportToStartPoint && !mapPoints.IsElsewhere(quest) ? quest.StartPoint : null;
        if (!quest.NeedPreparation && !TeleportPlayerToStartPoint()) return;
        if (!canvasManager.IsSceneView) canvasManager.OpenSceneView();
        CheckConditionsAndStartQuest(quest, isConfirmed);
    }

    /// <summary>Goes on with the next step of a tutorial, without moving a hero who stands near its start.</summary>
    public void GoOnWith(QuestRecord step)
    {
        bool isNear = step.StartPoint is { } start && Vector3.Distance(places.Locate(start).Position, playerManager.GetPlayerPosition()) < WithinSight;
        if (isNear && IsHeroFree) StartHere(step);
        else Start(step);
    }

    /// <summary>Takes up the quest that still waited for the hero when the game was quit.</summary>
    public void RecallPostponed() => PostponedQuest ??= globalQuestManager.Book.Find(preferenceManager.LoadValue(PostponedKey, ""));

    /// <summary>No menu leads away from the police, or from the end of a fall. Whoever is there already only begins it.</summary>
    public string? FindHindrance(QuestRecord quest)
        => policeManager.CurrentCriminalStars() > 0 && FindQuestHere() != quest ? WantedKey : IsFalling ? FallingKey : null;

    public void TryToActivateQuest()
    {
        if (PreparedQuest != null) return;
        if (PostponedQuest != null && IsHeroFree && canvasManager.IsSceneView)
        {
            Start(PostponedQuest);
            return;
        }
        var quest = IsHeroFree ? FindQuestHere() : null;
        hasDrivenThere = quest != null && (hasDrivenThere || playerManager.IsPlayerCarDrive());
        if (quest is { DontShowStartOffer: false } && quests.IsOfferedAgain(quest)) quest = null;
        // Nobody begins to chat with him in the middle of a chase.
        if (quest is { DontShowStartOffer: true } && policeManager.CurrentCriminalStars() > 0) quest = null;
        // At the wheel the card only tells him to get out.
        if (quest != null && activityOfferPanel.Shown?.DescriptionKey == quest.TitleKey) quests.OfferNoMore(quest);
        if (quest != lastOfferQuest) offeredGame = quest == null ? null : FindGame(quest);
        double now = quests.World.Clock.Now, opensAt = offeredGame?.Wait is { Ticks: > 0 } wait ? now + wait.TotalSeconds : 0;
        if (quest == lastOfferQuest && opensAt > 0 == isGameClosed && (quest == null || quest.DontShowStartOffer || activityOfferId != NoOffer)) return;
        isGameClosed = opensAt > 0;
        DeleteOfferByQuest();
        lastOfferQuest = quest;
        if (quest == null) return;
        if (quest.DontShowStartOffer) StartHere(quest);
        else
        {
            // Some start in the street, where traffic stops for him: he would steal a car instead.
            var offer = new ActivityOffer(mapPoints.IconOf(quest), quest.TitleKey, ComesFirst: true);
            if (opensAt > 0) offer = offer with { DescriptionKey = "Back in", CountsTo = opensAt, IsOpen = false };
            activityOfferId = activityOfferPanel.Add(offer, mapPoints.Find(quest.QuestId)!.Position);
        }
    }

    /// <summary>Finds the quest at whose flag he stands, or has stopped his vehicle.</summary>
    private QuestRecord? FindQuestHere()
    {
        var here = playerManager.GetPlayerPosition();
        if (mapPoints.EnoughCloseToActivateQuest(here, ActivateQuestDistance) is { } quest) return quest;
        if (!playerManager.IsPlayerCarDrive() && !hasDrivenThere) return null;
        return mapPoints.EnoughCloseToActivateQuest(here, DriversDistance) is { DontShowStartOffer: false } near ? near : null;
    }

    private IGamble? FindGame(QuestRecord quest) => Array.Find(gambles, game => game.GetGambleType() == RunMiniGameTask.GameOf(quest.TasksTemplate));

    public bool CanStartQuest(out ShopCategory shopCategory)
    {
        var wanted = shopCategory = PreparedQuest?.WeaponRequirement ?? ShopCategory.None;
        return PreparedQuest != null
            && (wanted == ShopCategory.None || playerWeaponManager.Carries(ShotSlot.Shoot, weapon => weapon.ShopCategory == wanted));
    }

    public void StartPreparedQuest()
    {
        if (PreparedQuest is not { } quest) return;
        // The point may be left over from another quest that was refused.
        if (teleportPoint == quest.StartPoint) TeleportPlayerToStartPoint();
        ResetPreparedQuest();
        quests.StartQuestImmediately(quest);
    }

    public void ResetPreparedQuest()
    {
        if (PreparedQuest == null) return;
        shopManager.ResetQuestItems();
        globalQuestManager.ResetPreparedQuest(isReady: false);
        (PreparedQuest, teleportPoint) = (null, null);
    }

    private IEnumerator<Wait> DropWhatStillWaits()
    {
        yield return Wait.NextFrame;
        if (canvasManager.IsSceneView) ResetPreparedQuest();
    }

    private void StartHere(QuestRecord quest)
    {
        if (IsGettingOut)
        {
            DeleteOfferByQuest();
            if (!startsOnceOut) quests.StartRoutine(StartOnceOut(quest));
            startsOnceOut = true;
            return;
        }
        WayBack = null;
        CheckConditionsAndStartQuest(quest);
    }

    private IEnumerator<Wait> StartOnceOut(QuestRecord quest)
    {
        while (IsGettingOut) yield return Wait.NextFrame;
        startsOnceOut = false;
        if (quests.CurrentQuest == null && IsHeroFree) StartHere(quest);
    }

    /// <summary>Checks the conditions and starts the quest. Whoever refuses asks the player, and runs this again once the condition is met.</summary>
    private void CheckConditionsAndStartQuest(QuestRecord quest, bool isConfirmed = false)
    {
        RefuseSecond(quest);
        if (!gameConditionManager.AllowedToStartQuest(Again) || !archetypes.CheckQuestArchetypeRequirements(quest, Again)) return;
        DeleteOfferByQuest();
        if (mapPoints.IsElsewhere(quest))
        {
            // Its places are in the location of its mode, where it begins as soon as the hero is there.
            globalQuestManager.TravelAndStartQuest(quest.QuestId);
            return;
        }
        quests.Helpers.AdsHelper.ShowInterstitial(InterstitialAdsPlacements.StartQst, force: true);
        if (quest.ConfirmReplica is { } question && !isConfirmed)
            confirmDialogView.Open(question, isYes =>
            {
                if (isYes) GoOn(isConfirmed: true);
            });
        else if (quest.NeedPreparation) OpenPreparationView(quest);
        else quests.StartQuestImmediately(quest);

        void Again() => GoOn(isConfirmed);

        // Another quest may have begun while the question was open.
        void GoOn(bool isConfirmed)
        {
            if (quests.CurrentQuest == null) CheckConditionsAndStartQuest(quest, isConfirmed);
        }
    }

    private void OpenPreparationView(QuestRecord quest)
    {
        globalQuestManager.SetQuest(quest.QuestId);
        PreparedQuest = quest;
        shopManager.SetQuestItemsSuggestion(quest.QuestItemsSuggestion);
        canvasManager.OpenGlobalView(GlobalView.Shop, [.. quest.AvailableShopCategories.Cast<object>(), ShopCategory.QuestPrepare]);
        menuToolbarView.Open(ToolbarType.QuestPreparation);
    }

    private bool TeleportPlayerToStartPoint()
    {
        if (teleportPoint is not { } point) return true;
        teleportPoint = null;
        WayBack ??= new(playerManager.GetPlayerPosition(), playerManager.GetPlayerTransform().Rotation);
        return quests.Helpers.PlayerHelper.TeleportOnFoot(places.Locate(point));
    }

    /// <summary>Tells a player who has chosen a quest in a menu why it doesn't begin now. False outside menus.</summary>
    /// <param name="key">The reason.</param>
    /// <param name="replaced">A quest that was to begin later, and now won't.</param>
    private bool TellInMenu(string key, QuestRecord? replaced = null)
    {
        if (canvasManager.IsSceneView) return false;
        string text = localizationManager.Translate(key);
        if (replaced != null)
            text += "\n" + localizationManager.Translate(new LocalizationManager.String(NoLongerWaitsKey), [new LocalizationManager.String(replaced.TitleKey)]);
        context.FindShownMessageView()?.OpenWithMessage(text);
        return true;
    }

    private void DeleteOfferByQuest()
    {
        activityOfferPanel.Remove(activityOfferId);
        activityOfferId = NoOffer;
    }

    private void RefuseSecond(QuestRecord quest)
    {
        if (quests.CurrentQuest is { } running) throw new InvalidOperationException($"Some quest already activated: {running}trying to start quest: {quest}");
    }
}
