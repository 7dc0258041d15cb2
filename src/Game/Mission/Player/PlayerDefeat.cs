using System.Numerics;
using Halyard.Engine.Routines;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Player;

/// <summary>Handles the hero's defeat: the dark screen, the wait, and the respawn or the cell.</summary>
internal sealed class PlayerDefeat(PlayerManager player) : ISubBean, ITimeScaleChanger, ISoundPauseChanger
{
    private const float BlackoutSpeed = 0.01f;

    /// <summary>Additional seconds of darkness, which must not end some frames before the step that teleports him.</summary>
    private const float SpareDarkness = 0.5f;

    /// <summary>Saved value: whether he is under arrest. Who ends the program is not free.</summary>
    private const string IsArrestedKey = "IsArrested";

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
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private DieMode dieMode = DieMode.Slow;
    private double endOfDarkness;

    public PlayerGameCondition Condition { get; private set; }

    private Clock Clock => player.Clock;

    private PlayerWhereabouts Whereabouts => player.Whereabouts;

    /// <summary>Called once a physics step.</summary>
    public void Process()
    {
        if (Condition == PlayerGameCondition.Dead && dieMode != DieMode.Lying && (dieMode == DieMode.Fast || Clock.Now > endOfDarkness)) Resurrect();
        else if (Condition == PlayerGameCondition.Arresting && Clock.Now > endOfDarkness) ShowWayToJail();
        else if (Condition == PlayerGameCondition.Arrested) player.Form.FitIntoCell();
    }

    public void SetDieMode(DieMode mode)
    {
        if (Condition == PlayerGameCondition.Dead) player.World.Log.Error("Can't change die mode while dead");
        else dieMode = mode;
    }

    public void Die()
    {
        gameplayTrackingManager.PlayerDied();
        Collapse(PlayerGameCondition.Dead);
        if (dieMode == DieMode.Slow)
        {
            BeginDarkness(Whereabouts.RespawnContext.DeadMessageKey);
            soundManager.Play(SoundType.Ward, 0);
        }
        questReceiver.GetActionReceiver().PlayerWasDie();
        player.Events.RaiseEvent<PlayerDieEvent>(default);
    }

    public void Resurrect()
    {
        if (remoteConfigManager.GetBoolValue(RemoteConfigParameterName.EnableFSAfterDeath) && adsManager.IsInterstitialReady())
            adsManager.ShowInterstitial(InterstitialAdsPlacements.Resurrect);
        if (dieMode == DieMode.Slow || Condition != PlayerGameCondition.Dead)
        {
            EndDarkness();
            commonGameView.Open();
        }

        commonGameView.ForgetUrgentMessages();
        Condition = PlayerGameCondition.Alive;
        player.Vitals.Restore();
        // Asked while he still lies where he fell: the nearest place counts.
        var place = Whereabouts.RespawnContext.ActualRespawnPoint;
        currentActorProcessor.GetCurrentActor().PlayerResurrect();
        player.GetCurrentPlayerPresenter().GetRigidbody()?.Velocity = Vector3.Zero;
        Whereabouts.Put(place);
        CalmSurroundings();
        questReceiver.GetActionReceiver().PlayerResurrect();
        player.Events.RaiseEvent<PlayerResurrectEvent>(default);
    }

    public void Arrest()
    {
        if (Condition != PlayerGameCondition.Alive) return;
        Collapse(PlayerGameCondition.Arresting);
        KeepArrest(true);
        BeginDarkness(player.ArrestMessageKey);
        questReceiver.GetActionReceiver().PlayerWasArrested();
        player.Events.RaiseEvent<PlayerArrestEvent>(default);
    }

    /// <summary>Takes him back to his cell if the program has ended while he was under arrest.</summary>
    public IEnumerator<Wait> ReturnToJail()
    {
        if (!preferenceManager.LoadValue(IsArrestedKey, false)) yield break;
        // Another location may have no cell.
        if (!Whereabouts.RespawnContext.HasCell)
        {
            KeepArrest(false);
            yield break;
        }
        (Condition, endOfDarkness) = (PlayerGameCondition.Arresting, double.PositiveInfinity);
        // The HUD opens first, and the cell has none.
        while (!commonGameView.IsActive()) yield return Wait.NextFrame;
        PutPlayerInJail();
    }

    private void KeepArrest(bool isArrested)
    {
        preferenceManager.SaveValue(IsArrestedKey, isArrested);
        preferenceManager.EmergencySave();
    }

    private void Collapse(PlayerGameCondition condition)
    {
        Condition = condition;
        player.Vitals.CatchBreath();
        currentActorProcessor.GetCurrentActor().PlayerDie();
    }

    /// <summary>Plays the cutscene of an arrest, whose end continues it, however long it takes.</summary>
    private void ShowWayToJail()
    {
        endOfDarkness = double.PositiveInfinity;
        player.Form.FitIntoCell();
        EndDarkness();
        cutScenesManager.PlayCutScene(CutSceneType.Prison, PutPlayerInJail);
    }

    /// <summary>Puts the hero in jail, or frees him at once where the running control mode can't be locked up.</summary>
    private void PutPlayerInJail()
    {
        if (Condition != PlayerGameCondition.Arresting) return;
        currentActorProcessor.ResetActorToDefault();
        Whereabouts.RespawnContext.SetCurrentCircumstancesBusted();
        var cell = Whereabouts.RespawnContext.ActualRespawnPoint;
        Whereabouts.Put(cell);
        player.Vitals.Restore();
        CalmSurroundings();
        Condition = PlayerGameCondition.Arrested;
        player.Events.RaiseEvent<PlayerExitJailEvent>(default);

        if (currentActorProcessor.GetCurrentActor() is IAvailableChangeToPrisonActor prisoner)
            prisoner.SetupPrisonActor(ReleasePlayerFromJail, cell.Position, cell.Rotation);
        else ReleasePlayerFromJail();
    }

    private void ReleasePlayerFromJail()
    {
        Condition = PlayerGameCondition.Alive;
        KeepArrest(false);
        Whereabouts.PutBeforePoliceStation();
        commonGameView.ForgetUrgentMessages();
        commonGameView.Open();
    }

    /// <summary>Darkens the screen. Called after the running mode has ended, since that may bring the HUD back.</summary>
    private void BeginDarkness(string messageKey)
    {
        soundManager.Play(SoundType.PlayerDeath, 0);
        blackoutPanelView.MakeScreenDark(player.ResurrectTime + SpareDarkness, messageKey, BlackoutSpeed);
        timeScaleManager.ReduceTimeScale(this);
        soundManager.SetPause(this, true);
        commonGameView.Close();
        endOfDarkness = Clock.Now + player.ResurrectTime;
    }

    private void EndDarkness()
    {
        timeScaleManager.Resume(this);
        blackoutPanelView.Close();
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
