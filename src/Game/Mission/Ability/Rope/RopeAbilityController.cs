/*
 * Keeps the rope's current target up to date and turns key presses into throws. Search stores what
 * the flying mode finds under the crosshair in currentInfo, from which the aim sign, the usability
 * and the reason for a refusal are all derived. ProcessFixedUpdate reads the key, searches,
 * reports a miss or refusal, and otherwise starts the cooldown and the throw. The current control
 * mode does the throwing through OnRopeShootStart, and RopeCatch is stepped throughout.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>Checks for a target of the rope, and shoots it from any control mode that allows it.</summary>
public sealed class RopeAbilityController : BaseAbility, IAimedAbility
{
    private const float ShootRopeCooldown = 1.5f;

    /// <summary>Seconds between two searches for a target, as long as nobody throws.</summary>
    private const float LookPeriod = 0.08f;

    private const float RefusalSeconds = 3;

    [Inject] private IFactManager factManager = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private VehicleDepot vehicleDepot = null!;
    [Inject] private NPCRegistry people = null!;
    [Inject] private INotification notification = null!;

    private RopeAbilityParameters? ropeAbilityParameters;
    private AbilityKey key;
    private RopeShootInfo currentInfo;
    /// <summary>
    /// The time from which the next throw is allowed, and the time of the last search. Negative
    /// infinity makes the first step search at once.
    /// </summary>
    private double validateTime, lastLook = double.NegativeInfinity;

    /// <summary>
    /// Made on first use, because the injected fields are still empty during construction.
    /// </summary>
    private RopeCatch Catch => field ??= new(Dialer, vehicleDepot, people);

    /// <summary>
    /// The order matters: a caught target is told by its kind, then a roof by its landing position,
    /// and what remains is a wall to hold on to.
    /// </summary>
    public AimSign AimSign => !IsCanUseAbility() ? AimSign.Idle : currentInfo switch
    {
        { Kind: EntityType.NPC or EntityType.Boss } => AimSign.PullPerson,
        { Kind: EntityType.Vehicle } => AimSign.PullVehicle,
        { Kind: not null } => AimSign.PullThing,
        { Landing: not null } => AimSign.Land,
        _ => AimSign.Hold,
    };

    /// <summary>
    /// Only stored here; Activate hands them to the flying mode. Parameters of another type count
    /// as none.
    /// </summary>
    public override void SetParameters(BaseAbilityParameters? parameters) => ropeAbilityParameters = parameters as RopeAbilityParameters;

    public override void Activate()
    {
        base.Activate();
        ropeFlyActor.SetParameters(ropeAbilityParameters);
    }

    public override void Deactivate()
    {
        // Ends a flight in progress while the flying mode still has its parameters, which the next
        // line takes away.
        if (Actor == ropeFlyActor) ropeFlyActor.StopProcess();
        ropeFlyActor.SetParameters(null);
        base.Deactivate();
    }

    public override void SetInput(float value)
    {
        // He may have looked elsewhere since the last search.
        if (value >= 1 && !key.IsHeld) Search();
        key.Set(value);
    }

    private bool CanThrow => Actor is IAvailableToRopeShootActor thrower && thrower.IsCanStartRopeShoot();

    private bool HasBreath => Player.IsEnoughStaminaForAction(StaminaActionType.Rope, 1);

    /// <summary>
    /// The target alone isn't enough: the cooldown has to be over, and stamina and control mode
    /// have to allow the throw.
    /// </summary>
    public override bool IsCanUseAbility() => Clock.Now >= validateTime && currentInfo.GotObject && HasBreath && CanThrow;

    /// <summary>
    /// Cooldown and stamina play no part, so a press at nothing shows the rope falling short even
    /// then.
    /// </summary>
    public override bool ShowsMiss() => !currentInfo.GotObject && CanThrow;

    public override void ProcessFixedUpdate()
    {
        Catch.Step(Player.GetPlayerPosition(), Clock.Now);
        // Held, it throws again when a flight is over, but never breaks one off.
        bool isPressed = key.TakePress(), isWanted = isPressed || (key.IsHeld && Actor != ropeFlyActor);
        // A wanted throw searches in each step, so it never uses a target up to 0.08 s old.
        if (isWanted || Clock.Now - lastLook >= LookPeriod) Search();
        if (isPressed && ShowsMiss()) ropeFlyActor.Miss();
        // Only a fresh press is answered, or a held key would bring up the notice again and again.
        if (isPressed && FindRefusal() is { } reason) notification.CreateNotification(SituationType.NoThrow, reason, [], RefusalSeconds);
        if (!isWanted || !IsCanUseAbility()) return;
        // A throw at 10.0 s allows the next one from 11.5 s on, also with the key held down.
        validateTime = Clock.Now + ShootRopeCooldown;
        notification.RemoveNotification(SituationType.NoThrow);
        // The catch learns its target before the control mode starts the throw. The id is
        // undefined for walls and roofs.
        Catch.Begin(currentInfo.TargetID, Clock.Now);
        (Actor as IAvailableToRopeShootActor)?.OnRopeShootStart();
        factManager.SendEvent(new RopeShootTargetContainer(currentInfo.TargetID, currentInfo.RopeRayHitPosition));
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseRopeAbility, 1);
    }

    /// <summary>Key of the text that says why he can't throw now; null if he can, or will in a moment.</summary>
    private string? FindRefusal()
        => !CanThrow ? Actor is IDefaultPlayerActor ? "PlayerRopeHandsBusyKey" : null
            : !currentInfo.GotObject ? Explain(currentInfo.Refusal)
            : !HasBreath ? "Out of breath" : null;

    private static string? Explain(RopeRefusal refusal) => refusal switch
    {
        RopeRefusal.OutOfReach => "PlayerRopeOutOfReachKey",
        RopeRefusal.TooClose => "PlayerRopeTooCloseKey",
        RopeRefusal.NoHold => "PlayerRopeNoHoldKey",
        _ => null,
    };

    /// <summary>
    /// Notes the time as well, so that a search made for a press also puts off the next regular
    /// one.
    /// </summary>
    private void Search() => (lastLook, currentInfo) = (Clock.Now, ropeFlyActor.GetCurrentShootInfo());
}
