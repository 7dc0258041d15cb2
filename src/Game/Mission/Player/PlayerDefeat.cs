using System.Numerics;
using Halyard.Engine.Logging;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.StandIns;
using Halyard.Game.Mission.UI;
using Halyard.Game.Mission.World.Sectors;

namespace Halyard.Game.Mission.Player;

/// <summary>What becomes of the hero when he can't go on: the dark screen, the wait, and the way back to his feet or into a cell.</summary>
public sealed class PlayerDefeat : ISubBean, ITimeScaleChanger, ISoundPauseChanger
{
    private const float BlackoutSpeed = 0.01f;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IBlackoutPanelView blackoutPanelView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private ICutScenesManager cutScenesManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;

    private PlayerManager player = null!;
    private PlayerWhereabouts whereabouts = null!;
    private EventController<PlayerEvent, PlayerEventParametrs> events = null!;
    private DieMode dieMode = DieMode.Slow;
    private double endOfDarkness;

    public PlayerGameCondition Condition { get; private set; }

    private Clock Clock => player.Clock;

    public void Begin(PlayerManager manager, PlayerWhereabouts places, EventController<PlayerEvent, PlayerEventParametrs> eventController)
        => (player, whereabouts, events) = (manager, places, eventController);

    /// <summary>Once a physics step.</summary>
    public void Process()
    {
        if (Condition == PlayerGameCondition.Dead && (dieMode == DieMode.Fast || Clock.Now > endOfDarkness)) Resurrect();
        else if (Condition == PlayerGameCondition.Arresting && Clock.Now > endOfDarkness) GoToJail();
    }

    public void SetDieMode(DieMode mode, Log log)
    {
        if (Condition == PlayerGameCondition.Dead) log.Error("Can't change die mode while dead");
        else dieMode = mode;
    }

    public void Die()
    {
        if (dieMode == DieMode.Slow) BeginDarkness(player.DeadMessageKey);
        Condition = PlayerGameCondition.Dead;
        currentActorProcessor.GetCurrentActor().PlayerDie();
        questReceiver.GetActionReceiver().PlayerWasDie();
        events.RaiseEvent<PlayerDieEvent>(default);
    }

    public void Resurrect()
    {
        if (dieMode == DieMode.Slow) EndDarkness();
        Condition = PlayerGameCondition.Alive;
        player.RestoreVitals();
        currentActorProcessor.GetCurrentActor().PlayerResurrect();
        if (player.GetCurrentPlayerPresenter().GetRigidbody() is { } rigidbody) rigidbody.Velocity = Vector3.Zero;
        whereabouts.Put(whereabouts.RespawnContext.ActualRespawnPoint);
        CalmSurroundings();
        questReceiver.GetActionReceiver().PlayerResurrect();
        events.RaiseEvent<PlayerRessurectEvent>(default);
    }

    public void Arrest()
    {
        if (Condition != PlayerGameCondition.Alive) return;
        BeginDarkness(player.ArrestMessageKey);
        Condition = PlayerGameCondition.Arresting;
        currentActorProcessor.GetCurrentActor().PlayerDie();
        questReceiver.GetActionReceiver().PlayerWasArrested();
        events.RaiseEvent<PlayerArrestEvent>(default);
    }

    /// <summary>The jail begins when its own scene is over. Where nobody can lock him up, he is free again at once.</summary>
    private void GoToJail()
    {
        Condition = PlayerGameCondition.Arrested;
        EndDarkness();
        cutScenesManager.PlayCutScene(CutSceneType.Prison, () =>
        {
            player.RestoreVitals();
            currentActorProcessor.ResetActorToDefault();
            whereabouts.RespawnContext.SetCurrentCircumstancesBusted();
            var cell = whereabouts.RespawnContext.ActualRespawnPoint;
            whereabouts.Put(cell);
            CalmSurroundings();
            events.RaiseEvent<PlayerExitJailEvent>(default);
            if (currentActorProcessor.GetCurrentActor() is IAvailableChangeToPrisonActor prisoner)
                prisoner.SetupPrisonActor(ReleasePlayerFromJail, cell.Position, cell.Rotation);
            else ReleasePlayerFromJail();
        });
    }

    private void ReleasePlayerFromJail()
    {
        Condition = PlayerGameCondition.Alive;
        whereabouts.PutBeforePoliceStation();
    }

    private void BeginDarkness(string messageKey)
    {
        soundManager.Play("Player/Death", 0);
        blackoutPanelView.MakeScreenDark(player.ResurrectTime, messageKey, BlackoutSpeed);
        timeScaleManager.ReduceTimeScale(this);
        soundManager.SetPause(this, true);
        commonGameView.Close();
        endOfDarkness = Clock.Now + player.ResurrectTime;
    }

    private void EndDarkness()
    {
        timeScaleManager.Resume(this);
        blackoutPanelView.Close();
        commonGameView.Open();
        soundManager.SetPause(this, false);
    }

    private void CalmSurroundings()
    {
        battlefieldManager.ResetAllBattlefields();
        npcManager.RemoveAllNotQuestActorNPC();
        sectorManager.UpdateActiveSectorsNow();
        statusEffectManager.RemoveTargetStatusEffects(player.GetPlayerID());
    }
}
