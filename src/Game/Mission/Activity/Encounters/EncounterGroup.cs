using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Values;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Activity.Encounters;

internal enum EncounterState { Idle = 0, TryToActivate = 1, EncounterProcess = 2 }

/// <summary>Runs the encounters of one group, one at a time, with random waits between them.</summary>
internal sealed class EncounterGroup(World world, BaseRandomEncounterInfo[] encounterInfos, RangedFloat idleTimeRange,
    FactReceiverCollection facts) : ISubBean
{
    /// <summary>Seconds for which the call to an encounter is shown.</summary>
    private const double CallSeconds = 12;

    /// <summary>Metres to the nearest street within which he counts as in town, and not out at sea.</summary>
    private const float InTown = 150;

    /// <summary>Seconds after which an encounter that is due looks again whether he is back, and has time for it.</summary>
    private const float AwaySeconds = 5;

    /// <summary>Metres within which somebody attacks him, so that he has no time.</summary>
    private const float FightDistance = 40;

    /// <summary>Metres above the ground at which the mark of its place is shown.</summary>
    private const float MarkHeight = 2;

    private const string CallSound = "Pickup/Quest";

    /// <summary>Key of the saved date of an encounter's last victory; its name follows.</summary>
    private const string WonKey = "EncounterWon/";

    /// <summary>Weight of drawing none.</summary>
    private readonly float noneWeight = MathF.Max(0, 1 - encounterInfos.Sum(info => info.ActivateChanceWeight));

    [Inject] private BindoraContext context = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRuntimeGeneratorID generatorId = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IAttackers[] attackers = null!;

    private int callId = GameNotification.NoId, markId;
    private double callEnds;

    /// <summary>End of the wait; null while a quest or a defeat prevents it.</summary>
    private double? idleUntil;

    public EncounterState CurrentState { get; private set; }

    /// <summary>Running encounter, if any.</summary>
    public BaseRandomEncounterInfo? CurrentInfo { get; private set; }

    public BaseRandomEncounterController? CurrentController { get; private set; }

    private DateTime Today => world.Calendar.GetUtcNow().UtcDateTime;

    public bool Has(BaseRandomEncounterInfo info) => encounterInfos.Contains(info);

    /// <summary>Lets the encounter rest whose quest he has won, in whatever way he came to it.</summary>
    public void NoteVictory(string quest)
    {
        foreach (var info in encounterInfos)
            if (info.Has(quest)) preferenceManager.SaveValue(WonKey + info.GetName(), Today);
    }

    /// <summary>Called once a frame.</summary>
    public void UpdateProcess()
    {
        if (callId != GameNotification.NoId) ShowCall();
        switch (CurrentState)
        {
            case EncounterState.Idle: UpdateIdle(); break;
            case EncounterState.TryToActivate: UpdateTryToActivateEncounter(); break;
            case EncounterState.EncounterProcess: UpdateEncounterProcess(); break;
        }
    }

    public void FixedUpdateProcess()
    {
        if (CurrentController?.IsActual() == true) CurrentController.ProcessFixedUpdate();
    }

    public void ActivateEncounter(BaseRandomEncounterInfo info)
    {
        DeactivateEncounter();
        (CurrentInfo, CurrentController) = (info, info.CreateController());
        CurrentController.World = world;
        context.InjectDependenciesTo(CurrentController);
        facts.Add(CurrentController);
        CurrentState = EncounterState.EncounterProcess;
        CurrentController.Init();
        if (info.Call == "" || !CurrentController.IsActual()) return;
        (callEnds, markId) = (world.Clock.Now + CallSeconds, generatorId.GetUniqueID());
        // It passes, so it comes before all that waits, such as a lost quest.
        callId = gameNotificationsManager.RegisterGameNotification(new(Palette.Amber, "eye", new(info.Call)) { Priority = GameNotificationPriority.Major });
        soundManager.Play(CallSound, 0);
    }

    public void DeactivateEncounter()
    {
        EndCall();
        if (CurrentController is { } controller)
        {
            facts.Remove(controller);
            controller.DeInit();
        }
        (CurrentInfo, CurrentController, CurrentState, idleUntil) = (null, null, EncounterState.Idle, null);
    }

    /// <summary>Shows the way and the distance for as long as the call. Then the map does.</summary>
    private void ShowCall()
    {
        if (world.Clock.Now > callEnds) EndCall();
        else if (CurrentController?.Place is { } place) targetMarkManager.SetTarget(TargetMarkType.Quest, markId, place, Vector3.UnitY * MarkHeight);
    }

    private void EndCall()
    {
        gameNotificationsManager.RemoveGameNotification(callId);
        callId = GameNotification.NoId;
    }

    private void UpdateIdle()
    {
        if (gameConditionManager.IsQuestActive() || playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive)
        {
            idleUntil = null;
            return;
        }
        idleUntil ??= world.Clock.Now + idleTimeRange.Random(world.RandomFor("Encounters"));
        if (world.Clock.Now > idleUntil) (idleUntil, CurrentState) = (null, EncounterState.TryToActivate);
    }

    private void UpdateTryToActivateEncounter()
    {
        CurrentState = EncounterState.Idle;
        if (!IsHeroInTown() || IsHeroBusy())
        {
            idleUntil = world.Clock.Now + AwaySeconds;
            return;
        }
        var rested = encounterInfos.Where(info => !Rests(info)).ToArray();
        float draw = world.RandomFor("Encounters").Range(0, noneWeight + rested.Sum(info => info.ActivateChanceWeight));
        foreach (var info in rested)
        {
            draw -= info.ActivateChanceWeight;
            if (draw > 0) continue;
            if (gameConditionManager.GetCurrentLocationName() == info.RequiredScene) ActivateEncounter(info);
            return;
        }
    }

    private bool Rests(BaseRandomEncounterInfo info)
        => info.RestHours > 0 && preferenceManager.TimeSince(WonKey + info.GetName(), Today).TotalHours < info.RestHours;

    private bool IsHeroInTown()
    {
        var hero = playerManager.GetPlayerPosition();
        return roadManager.GetGroundedVehicleMap().TryGetNearestRoadPoint(hero, out var street) && (street!.Point - hero).Flat().Length() < InTown;
    }

    /// <summary>Whether the police are after him, or somebody fights him.</summary>
    private bool IsHeroBusy() => policeManager.CurrentCriminalStars() > 0
        || IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), playerManager.GetPlayerPosition(), FightDistance);

    private void UpdateEncounterProcess()
    {
        if (CurrentController!.IsActual()) CurrentController.ProcessUpdate();
        else DeactivateEncounter();
    }
}
