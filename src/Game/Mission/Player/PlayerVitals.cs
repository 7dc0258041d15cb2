/*
 * Keeps four pools and passes their changes on as events, sounds and notices. PostInject loads the
 * armour, and Recalculate must have run before stamina is checked or paid, as it supplies the
 * limits and the stamina costs. Actions first ask IsEnough and then call Pay, which goes through
 * ChangeStamina or ChangeBreath; Recover gives back a little at each step. The flags isExhausted
 * and isShort are shared by the stamina methods and travel in the stamina event until CatchBreath
 * clears both.
 */
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player.Displays;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player;

/// <summary>The hero's health, armour, stamina and breath, with costs, regeneration and events.</summary>
internal sealed class PlayerVitals(PlayerManager player) : ISubBean, IPostInject
{
    /// <summary>
    /// The first and the last are absolute amounts, the middle one is a share of the maximum. With
    /// a maximum of 100 he is exhausted below 0.2 and recovers only above 20, so the state does not
    /// flicker while stamina trickles back.
    /// </summary>
    private const float StaminaForExhausted = 0.2f, MinStaminaPercentForEndExhausted = 0.2f, BreathForChoked = 0.2f;
    private const float DefaultMaxBreath = 100;
    private const double TimeBetweenAsking = 90;

    private const string CurrentArmorKey = "CurrentArmor";

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private INotification notification = null!;

    /// <summary>
    /// Null until Recalculate has run; stamina costs cannot be looked up before.
    /// </summary>
    private PlayerStaminaConfig staminaConfig = null!;
    private bool isExhausted, hasHeart;

    /// <summary>Whether he has wanted more than his stamina allows, and it has not come back yet.</summary>
    private bool isShort;

    /// <summary>
    /// Handles of the running sounds, by which they are stopped again; -1 stands for none yet.
    /// </summary>
    private int lowStaminaSoundID = -1, heartSoundID = -1;
    /// <summary>
    /// Minus infinity lets the first offer through, since the time passed since then is infinite.
    /// </summary>
    private double lastTimeAsked = double.NegativeInfinity;

    public Vital Health { get; } = new();
    public Vital Armor { get; } = new();
    public Vital Stamina { get; } = new();
    public Vital Breath { get; } = new();

    private Clock Clock => player.Clock;

    /// <summary>
    /// Raises no armour event here, so a display has to read the loaded value itself when it
    /// starts.
    /// </summary>
    public void PostInject()
    {
        Armor.SetMax(player.MaxArmor);
        Armor.Set(preferenceManager.LoadValue(CurrentArmorKey, 0f));
        Breath.SetMax(DefaultMaxBreath);
    }

    /// <summary>Recomputes the limits after a change of form, clothes or skills.</summary>
    public void Recalculate(ArchetypeInfo form)
    {
        // Limits and regeneration are set before TellHealth and TellStamina, so that listeners get
        // the new maximum. Nothing is refilled here; that is what Restore does.
        staminaConfig = databaseManager.GetInfo(form.StaminaConfig);
        hasHeart = !form.IsTransformer;
        Health.SetMax(statsManager.GetStatValue(StatTypes.MaxHP) + form.MaxHealth);
        Stamina.SetMax(statsManager.GetStatValue(StatTypes.MaxStamina) + form.MaxStamina);
        Health.Regeneration = statsManager.GetStatValue(StatTypes.HPRegen);
        Stamina.Regeneration = statsManager.GetStatValue(StatTypes.StaminaRegen);
        Breath.Regeneration = statsManager.GetStatValue(StatTypes.BreathRegen);
        TellHealth();
        TellStamina();
    }

    /// <summary>Once a step, while he is on his feet: on a fast screen nobody sprints farther.</summary>
    public void Recover()
    {
        double now = Clock.Now;
        // The regeneration is an amount per second, scaled by the length of the step: 5 a second
        // over 0.02 s gives 0.1. The current actor can forbid it for stamina and breath.
        if (Stamina.CanComeBack(now) && currentActorProcessor.CurrentActorCanRegenStamina()) ChangeStamina(Stamina.Regeneration * Clock.Delta);
        if (Breath.CanComeBack(now) && currentActorProcessor.CurrentActorCanRegenBreath()) ChangeBreath(Breath.Regeneration * Clock.Delta);
        // Healing goes through the player rather than straight to ChangeHealth.
        if (Health.CanComeBack(now)) player.HealPlayer(Health.Regeneration * Clock.Delta);
    }

    /// <summary>Refills health, stamina and breath. Armour stays as it is.</summary>
    public void Restore()
    {
        ChangeHealth(Health.Max);
        ChangeStamina(Stamina.Max);
        ChangeBreath(Breath.Max);
    }

    public void ChangeHealth(float amount)
    {
        Health.Change(amount);
        TellHealth();
    }

    public void ChangeArmor(float amount)
    {
        // Changes too small to matter would otherwise write the preference and raise an event for
        // nothing.
        if (MathF.Abs(amount) < 1e-5f) return;
        Armor.Change(amount);
        // Saved at each change, as PostInject reads it back; the other three pools are not stored
        // here.
        preferenceManager.SaveValue(CurrentArmorKey, Armor.Current);
        player.Events.RaiseEvent<PlayerArmorChangeEvent>(new() { ArmorParameters = new(Armor.Current) });
    }

    public void ChangeStamina(float amount)
    {
        Stamina.Change(amount);
        // Between the two limits neither branch runs and the state stays as it was. With a maximum
        // of 100, a hero who fell to 0 is still exhausted at 15 and gets his breath at 21.
        if (Stamina.Current < StaminaForExhausted)
        {
            isExhausted = true;
            Pant();
        }
        else if (Stamina.Current > MinStaminaPercentForEndExhausted * Stamina.Max) CatchBreath();
        // Comes after the flags are settled, so the event carries the new state.
        TellStamina();
        // The kit is tried only while he is exhausted, and the dialog is offered only if no kit
        // was used.
        if (isExhausted && !inventoryManager.UseExtraUsable("Item/StaminaKit")) OfferStamina();
    }

    /// <summary>Lets him pant and his stamina blink, since he lacks it for what the player wants.</summary>
    public void FallShort()
    {
        // Kept apart from isExhausted because it can happen with stamina left: with 30 of 100 an
        // action for 40 is out of reach. The next change that leaves more than a fifth clears it.
        isShort = true;
        Pant();
        TellStamina();
    }

    public void CatchBreath()
    {
        // Called at each change above the limit, so it ends at once when there is nothing to
        // clear. It raises no event itself; ChangeStamina does so afterwards.
        if (!isExhausted && !isShort) return;
        isExhausted = isShort = false;
        soundManager.Stop(lowStaminaSoundID);
        lowStaminaSoundID = -1;
    }

    public void ChangeBreath(float amount)
    {
        Breath.Change(amount);
        notification.SetBreathParameters(Breath.Current, Breath.Max);
        var water = waterManager.GetWaterInteractionType(player.GetPlayerTransform().Position);
        // An absolute amount, unlike the share that ends exhaustion. The event also tells what
        // water he is in, looked up anew at each change.
        bool isChoked = Breath.Current < BreathForChoked;
        player.Events.RaiseEvent<PlayerBreathChangeEvent>(new() { BreathParameters = new(Breath.Current, Breath.Max, isChoked, water) });
    }

    /// <summary>
    /// Only compares and takes nothing; the caller pays separately with the same multiplier.
    /// </summary>
    public bool IsEnough(StaminaActionType action, float multiplier) => Stamina.Current >= CostOf(action) * multiplier;

    public bool IsEnough(BreathActionType action) => Breath.Current >= CostOf(action);

    public void Pay(StaminaActionType action, float multiplier)
    {
        // Notes the moment of the effort, while Recover asks the pool with the present time
        // whether it may come back. Pay does not check whether he can afford it.
        Stamina.Use(Clock.Now);
        ChangeStamina(-CostOf(action) * multiplier);
        if (action == StaminaActionType.Jump) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Jumping, 1);
    }

    public void Pay(BreathActionType action)
    {
        Breath.Use(Clock.Now);
        ChangeBreath(-CostOf(action));
        if (action == BreathActionType.Underwater) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Underwater, 1);
    }

    private void Pant()
    {
        // FallShort and ChangeStamina can call this many times in a row; the check keeps the sound
        // from being started over itself.
        if (!soundManager.IsPlaying(lowStaminaSoundID))
            lowStaminaSoundID = soundManager.Play(player.Body.Info.LowStaminaSound, player.GetPlayerTransform(), 0);
    }

    private void OfferStamina()
    {
        // The wait begins only when a dialog really opens. If no reward is ready, the time is left
        // alone and the next call may try again.
        if (Clock.Now - lastTimeAsked < TimeBetweenAsking || !adsManager.IsRewardReady()) return;
        lastTimeAsked = Clock.Now;
        commonGameUIController.OpenStaminaDialog(() => ChangeStamina(Stamina.Max));
    }

    private float CostOf(StaminaActionType action)
    {
        // The first entry for the action counts. A stat is added to the cost and the sum stops at
        // zero, so a cost of 10 with a stat of -3 gives 7, and with -12 nothing. An action without
        // an entry throws.
        foreach (var (type, cost, stat) in staminaConfig.StaminaConfigs)
            if (type == action) return stat.IsNone ? cost : Math.Max(0, cost + statsManager.GetStatValue(stat.Name));
        throw new ArgumentException($"Not found stamina config for action '{action}'", nameof(action));
    }

    private float CostOf(BreathActionType action)
    {
        foreach (var (type, cost, stat) in player.BreathConfigs)
            if (type == action) return Math.Max(0, cost + statsManager.GetStatValue(stat));
        throw new ArgumentException($"Not found breath config for action '{action}'", nameof(action));
    }

    private void TellHealth()
    {
        player.Events.RaiseEvent<PlayerHPChangeEvent>(new() { HPParameters = new(Health.Current, Health.Max) });
        // A dead hero has no heartbeat, nor has a transformer form.
        bool beats = hasHeart && Health.Current > 0 && Health.Current < VitalDisplay.LowShare * Health.Max;
        // Wish and state agree, so there is nothing to start or stop. This keeps frequent health
        // changes from restarting the sound.
        if (beats == soundManager.IsPlaying(heartSoundID)) return;
        if (beats) heartSoundID = soundManager.Play(SoundType.HealthLow, player.GetPlayerTransform(), 0);
        else soundManager.Stop(heartSoundID);
    }

    private void TellStamina()
        => player.Events.RaiseEvent<PlayerStaminaChangeEvent>(new() { StaminaParameters = new(Stamina.Current, Stamina.Max, isExhausted || isShort) });
}
