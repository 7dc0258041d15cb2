/*
 * Runs the dismantling of an object in three states: waiting, turning to the target, and playing
 * the animation with its sparks. A timer searches around the hero and keeps the result in
 * hasTarget, which decides whether a press counts. ProcessFixedUpdate moves from state to state,
 * and at the end searches once more straight ahead before it asks the object to drop its
 * resources. Stop leads back to waiting from any state. SetParameters has to come before the first
 * update, because SetUp creates the search there.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Ability.Loot;

/// <summary>Lets a robot dismantle an object beside him for its resources, first of all what he looks at. The object's owner decides the outcome.</summary>
public sealed class LootAbilityController : ParameterisedAbility<LootAbilityParameters>
{
    private enum LootResourcesState { Waiting, RotateToTarget, LootAnim }

    /// <summary>Seconds from the press until the object is dismantled.</summary>
    private const float WaitAnimTime = 2;

    /// <summary>
    /// Seconds between two searches, so hasTarget may be that old unless a press renews it.
    /// </summary>
    private const float SearchPeriod = 1;

    /// <summary>Distance in metres of the sparks.</summary>
    private const float EffectDistance = 2;

    /// <summary>Degrees from where he looks, in the order in which he reaches out.</summary>
    private static readonly float[] Sides = [0, -45, 45, -90, 90, -135, 135, 180];

    private readonly SimplePointVFXParameters effect = new();
    private readonly SlowUpdateProc searchTimer;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IVFXManager vfxManager = null!;

    private ReachSearch search = null!;
    private AbilityKey key;
    private LootResourcesState currentState;
    /// <summary>
    /// Time of the last accepted press, from which both the cooldown and the dismantling count.
    /// Negative infinity lets the first press pass any finite cooldown.
    /// </summary>
    private double lootStartTime = double.NegativeInfinity;
    private Vector3 targetToRotate;
    private bool hasTarget;

    /// <summary>
    /// The search runs in the timer's callback, either when its period is over or at once through
    /// CallTick.
    /// </summary>
    public LootAbilityController() => searchTimer = new(() => hasTarget = HasTarget(), SearchPeriod);

    public override void Deactivate()
    {
        Stop();
        base.Deactivate();
    }

    public override void SetInput(float value)
    {
        // He may have come here since the last search.
        if (value >= 1 && !key.IsHeld) searchTimer.CallTick(resetTimer: true);
        key.Set(value);
    }

    public override double GetStartTime() => lootStartTime;

    public override bool IsCanUseAbility()
        => currentState == LootResourcesState.Waiting && hasTarget && Clock.Now - lootStartTime > Cooldown && Actor?.IsOnGround() == true;

    public override void OnActorChange(IPlayerActor actor)
    {
        // Breaks off a running dismantling without any yield. lootStartTime stays, so the cooldown
        // goes on.
        Stop();
        base.OnActorChange(actor);
    }

    public override void ProcessFixedUpdate()
    {
        searchTimer.ProceedOnFixedUpdate();
        // Takes the press only while he waits, since IsCanUseAbility refuses in the other two
        // states.
        if (key.TakePress(IsFree) && IsCanUseAbility()) (currentState, lootStartTime) = (LootResourcesState.RotateToTarget, Clock.Now);
        else if (currentState == LootResourcesState.RotateToTarget && !TurnTo(targetToRotate, lootStartTime)) PlayAnimation();
        else if (currentState == LootResourcesState.LootAnim && Clock.Now - lootStartTime >= WaitAnimTime)
        {
            Stop();
            // The object may be gone or emptied after two seconds, so it is looked for again, this
            // time only where his body faces. Turning counts toward these seconds: after 0.5 s of
            // it the animation has 1.5 s left.
            int id = Find(Presenter.GetTransform().Forward.Flat().Unit());
            if (id != RuntimeIDUtils.UndefinedID) Dialer.Dial<IDropResources>(id).DropResources(id);
            // The object may have nothing left to give, so hasTarget is renewed at once instead of
            // up to a second later.
            searchTimer.CallTick(resetTimer: true);
        }
    }

    protected override void SetUp()
        => search = new(Parameters.LootCastRadius, Parameters.LootLength, MissionLayers.Kickable(Player.GetPlayerTransform().Object.World.Layers));

    private void PlayAnimation()
    {
        currentState = LootResourcesState.LootAnim;
        Animator.Set(PlayerAnimationsContainer.LootObjectAnimationHash, true);
        var body = Presenter.GetTransform();
        effect.Set(Parameters.LootEffect);
        effect.Set(body.Position + body.Forward * EffectDistance);
        vfxManager.PlayEffect(effect);
    }

    private void Stop()
    {
        // Only the animation state has something to undo; a turn is simply dropped.
        if (currentState == LootResourcesState.LootAnim)
        {
            Animator.Set(PlayerAnimationsContainer.LootObjectAnimationHash, false);
            vfxManager.StopEffect(effect);
        }
        currentState = LootResourcesState.Waiting;
    }

    private bool HasTarget()
    {
        // The first side with a target wins, even if another side has a nearer one. Find has then
        // left the point to turn to in targetToRotate.
        var aim = search.AimOf(Presenter, cameraManager);
        foreach (float side in Sides)
            if (Find(Vector3.Transform(aim, Rotations.Yaw(side))) != RuntimeIDUtils.UndefinedID) return true;
        return false;
    }

    private int Find(Vector3 direction)
    {
        // Objects that refuse to drop anything are passed over, so a farther one that agrees can
        // still be found.
        int id = search.Find(Presenter, direction, found => Dialer.Dial<IDropResources>(found).IsCanDrop(found), out var target);
        targetToRotate = target.Point;
        return id;
    }
}
