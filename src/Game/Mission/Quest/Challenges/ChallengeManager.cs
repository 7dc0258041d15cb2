/*
 * Starts, drives and ends challenges from what the hero does. The ReceiveEvent methods write deeds
 * into one context that all runs share; OnFrame lets the runs read it and then clears it, so that
 * no deed counts in two updates. While nothing is active, ChooseChallenge looks at the runs about
 * every tenth of a second and may start one. An active run is driven by Process each frame until
 * Finish, which hands a reward to the Rewarder. PostResolved must come before OnCreate, which
 * needs the rewarder and the runs made there.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Location.Districts;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Challenges;

[Singleton]
internal sealed class ChallengeManager : Component, IChallengeManager, IPostResolved, IFactReceiver<HitNPCContainer>, IFactReceiver<DeadNPCContainer>,
    IFactReceiver<KillPassengerContainer>, IFactReceiver<TrafficManagerContainer>, IFactReceiver<VehicleDestroyedContainer>, IFactReceiver<KickObjectContainer>,
    IFactReceiver<KnockDownContainer>, IFactReceiver<TheftVehicleContainer>, IFactReceiver<RopeShootTargetContainer>
{
    /// <summary>Seconds between two looks at what the hero does while no challenge runs.</summary>
    private const float UpdateTime = 0.1f;

    /// <summary>Metres within which a boss keeps challenges from starting, and stops the clock of one that runs.</summary>
    private const float BossDistance = 60;

    /// <summary>Stands before a challenge's name: it begins by itself, and whoever does something else loses nothing.</summary>
    private const string BonusKey = "ChallengeBonusKey";

    private readonly EventController<ChallengeEvent, ChallengeInfo> eventController = new();
    private readonly ChallengeContext challengeContext = new();
    private readonly List<ChallengeRun> canStartChallenges = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IDistrictManager districtManager = null!;
    [Inject] private IGameNotificationsManager notifications = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IGameNotificationsUIController strip = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private INoticeKey noticeKey = null!;

    private ChallengeRun[] allChallenges = [];
    private ChallengeRun? activeChallenge, lastChallenge;
    private GameNotification notice;
    private Rewarder rewardMaker = null!;
    private float timer = UpdateTime;

    EventController<ChallengeEvent, ChallengeInfo> IEventController<ChallengeEvent, ChallengeInfo>.Events => eventController;

    /// <summary>The running challenge.</summary>
    public ChallengeRun? Active => activeChallenge;

    public bool HasActiveChallenge() => activeChallenge != null;

    public void PostResolved()
    {
        // Built by hand, so its injected fields stay null until this call fills them.
        context.InjectDependenciesTo(rewardMaker = new(World));
        // One run per definition is kept and reused, since it remembers when its challenge may
        // come again.
        allChallenges = [.. databaseManager.GetAllInfoByType<Challenge>().Select(challenge => new ChallengeRun(challenge, challengeContext, World))];
    }

    /// <summary>Starts a challenge at once, in place of another; for cheats.</summary>
    public bool Begin(string name)
    {
        if (Array.Find(allChallenges, challenge => challenge.Challenge.GetName() == name) is not { } challenge) return false;
        // The other one must be finished first, as Start overwrites both activeChallenge and the
        // notice, whose id is needed to remove it.
        if (activeChallenge is { } other) Finish(other);
        Start(challenge);
        return true;
    }

    public void ReceiveEvent(HitNPCContainer data)
    {
        // A landing that only hurts, or a death by another cause, leaves one of the three flags
        // false and adds nothing.
        if (data is { IsPlayerImpactLanding: true, IsPlayerKill: true, NPCWasDie: true }) challengeContext.ImpactLandingKills++;
    }

    public void ReceiveEvent(DeadNPCContainer data) => AddBeaten(data.OtherID, data.NpcType, data.Fraction);

    public void ReceiveEvent(KillPassengerContainer data) => AddBeaten(data.OtherID, data.NpcType, data.Fraction);

    /// <summary>
    /// Counts only what the player destroyed, into the same counter as the event below.
    /// </summary>
    public void ReceiveEvent(TrafficManagerContainer data) => challengeContext.DestroyedVehicles += data.IsPlayerKill ? 1 : 0;

    public void ReceiveEvent(VehicleDestroyedContainer data) => challengeContext.DestroyedVehicles++;

    public void ReceiveEvent(KickObjectContainer data) => challengeContext.Kicks.Add(data);

    public void ReceiveEvent(KnockDownContainer data) => challengeContext.KnockDowns++;

    public void ReceiveEvent(TheftVehicleContainer data) => challengeContext.Thefts++;

    public void ReceiveEvent(RopeShootTargetContainer data) => challengeContext.RopeShots.Add(data);

    protected override void OnCreate()
    {
        // Rewards left unclaimed in an earlier mission get their notices here.
        foreach (var challenge in allChallenges) rewardMaker.Remind(challenge.Challenge);
    }

    protected override void OnFrame()
    {
        if (activeChallenge is { } challenge)
        {
            // Only the active run reads the deeds; the others miss what happens meanwhile.
            Process(challenge);
            challengeContext.ClearAll();
            // Makes the first frame after the challenge look for a new one without waiting.
            timer = 0;
            return;
        }
        // With frames of 0.03 seconds the timer goes 0.1, 0.07, 0.04, 0.01, -0.02, and the fifth
        // frame looks. Deeds of the frames between gather in the context until then.
        if (timer <= 0)
        {
            ChooseChallenge();
            // Cleared only after the choice: a run that starts copies the kicks and rope shots
            // from the context, so that the same object doesn't count again.
            challengeContext.ClearAll();
            timer = UpdateTime;
        }
        timer -= Clock.Delta;
    }

    private void AddBeaten(int by, string npcType, FractionType fraction)
    {
        // Both kinds of death report a killer, and only the player's own victims may count.
        if (by == playerManager.GetPlayerID()) challengeContext.Beaten.Add((npcType, fraction));
    }

    private void Process(ChallengeRun challenge)
    {
        if (IsPutOff(challenge) && gameConditionManager.IsPlayerAlive())
        {
            // Moves the start on by the length of the frame, so that 12 seconds left stay 12.
            // OnFrame clears the context all the same, so deeds done during the pause don't count.
            challenge.Wait(Clock.Delta);
            if (notice.Id != GameNotification.NoId) notifications.RemoveGameNotification(notice.Id);
            // Marks the notice as gone, so that the next paused frames don't remove it again. Show
            // stores a new id once the run goes on.
            notice.Id = GameNotification.NoId;
            return;
        }
        // Death ends the run at once, without asking ProcessData, so deeds of this frame are not
        // added. Whether there is a reward depends on the count reached before.
        if (!gameConditionManager.IsPlayerAlive() || challenge.ProcessData() == ChallengeStatus.Finish)
        {
            Finish(challenge);
            return;
        }
        var info = challenge.GetInfo();
        eventController.RaiseEvent<ChallengeChangeEvent>(info);
        Show(info);
    }

    /// <summary>Updates all challenges, whether they may start or not, and selects one that starts. The last one has a cooldown.</summary>
    private void ChooseChallenge()
    {
        canStartChallenges.Clear();
        var random = World.RandomFor(nameof(Challenges));
        // ProcessData comes early in the condition because it also updates the run. The search for
        // a boss comes last and is made only for those that passed the draw.
        foreach (var challenge in allChallenges)
            if (challenge != lastChallenge && challenge.ProcessData() == ChallengeStatus.CanStart && random.Next() < challenge.Challenge.StartProbability
                && !IsPutOff(challenge))
                canStartChallenges.Add(challenge);
        // The challenge that has just ended sits out a single look. After that only its own
        // OccurrencePeriod holds it back.
        lastChallenge = null;
        // Tested after the loop, so the runs take note of deeds even when nothing may start: a
        // thing kicked while the hero is wanted won't trigger the kicking challenge later.
        if (canStartChallenges.Count == 0 || !gameConditionManager.IsPlayerAlive() || gameConditionManager.IsTutorialActive()
            || gameConditionManager.IsQuestActive() || gameConditionManager.IsPlayerWanted()) return;
        Start(random.Pick(canStartChallenges));
    }

    /// <summary>
    /// Whether a challenge waits until a fight is over: any while a boss fights near him, whose health has the strip, so that nobody would see the clock run.
    /// </summary>
    private bool IsPutOff(ChallengeRun challenge) => (challenge.Challenge.NeedsPeace && noticeKey.IsInFight)
        || bossManager.FindTarget(playerManager.GetPlayerPosition(), BossDistance).TargetState == NPCTargetState.Active;

    private void Start(ChallengeRun challenge)
    {
        activeChallenge = challenge;
        // Draws the target and fixes the duration, which GetInfo needs for its texts. The count is
        // not reset, so the first notice may already say 1 of 5.
        challenge.Start();
        var info = challenge.GetInfo();
        eventController.RaiseEvent<ChallengeStartEvent>(info);
        notice = new(notifications.GetNotificationBackgroundIcon(BackgroundType.Default), info.Icon, new(BonusKey, [info.Name]), info.InfoMessage)
            { Priority = GameNotificationPriority.Standard };
        Show(info);
        // The street brings those whom it asks for.
        var target = challenge.Challenge;
        // Each challenge sets only the target it has; one without a target leaves the street as it
        // is.
        if (!target.TargetNpcType.IsNone) districtManager.ChangeNPCSpawnChanceByName(true, target.TargetNpcType, 1);
        if (target.TargetNpcFactionType != FractionType.None) districtManager.ChangeNPCSpawnChanceByFraction(true, target.TargetNpcFactionType, 1);
    }

    private void Show(in ChallengeInfo info)
    {
        notice.ProgressText = info.ProgressInfo;
        notice.ViewParams.TimerText = notifications.SetNotificationTimer(info.RemainTime);
        // The id is kept for the update in the next frame and for the removal at the end.
        notice.Id = notifications.UpdateNotificationParameters(notice);
    }

    private void Finish(ChallengeRun challenge)
    {
        // Raised before the fields change, so a listener called from here still finds
        // HasActiveChallenge true.
        eventController.RaiseEvent<ChallengeFinishEvent>(challenge.GetInfo());
        (activeChallenge, lastChallenge) = (null, challenge);
        notifications.RemoveGameNotification(notice.Id);
        districtManager.ChangeNPCSpawnChanceByName(false, default, 0);
        // Null means that time or life ran out before the target was reached: no praise and no
        // reward.
        if (challenge.Finish() is not { } reward) return;
        Praise(challenge);
        rewardMaker.Add(challenge.Challenge, reward);
    }

    /// <summary>Tells him at once that he has done it, also where the notice of his reward waits until nobody is after him.</summary>
    private void Praise(ChallengeRun challenge)
    {
        // Gives the target twice instead of the count, which can overshoot: two deeds in one frame
        // at 4 of 5 make 6, yet he reads 5 of 5.
        string count = localizationManager.Translate(new LocalizationManager.String("TaskProgressKey", [challenge.TargetCount, challenge.TargetCount]));
        string message = strip.IsAtPeace ? count : $"{count} · {localizationManager.Translate(Rewarder.NotificationKey)}";
        commonGameUIController.CreateInGameMessage(message, MessageType.Experience, challenge.Challenge.Icon);
    }
}
