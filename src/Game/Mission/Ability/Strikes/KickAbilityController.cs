using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Ability.Strikes;

/// <summary>Turns the hero to the nearest thing in reach, or the chest at which he stands, and kicks it. The target's owner decides the outcome.</summary>
public sealed class KickAbilityController : ParameterisedAbility<KickAbilityParameters>
{
    private enum KickState { Waiting, FindClosestTarget, RotateToTarget, KickAnim, ApplyKick }

    /// <summary>Share of the clip at which the foot arrives.</summary>
    private const float AnimationWaitPercent = 0.26f;

    /// <summary>Seconds after which he gives up, if something else has taken his body over.</summary>
    private const float WaitAnimTime = 0.5f;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IPDOManager pdoManager = null!;

    private ReachSearch search = null!;
    private AbilityKey key;
    private KickState currentState;
    private double kickStartTime = double.NegativeInfinity;
    private Vector3 targetToRotate;

    /// <summary>The chest that he kicks, whatever else is in reach; none at other times.</summary>
    private int? chest;

    public override void SetInput(float value) => key.Set(value);

    public override double GetStartTime() => kickStartTime;

    public override bool IsCanUseAbility() => currentState == KickState.Waiting && Clock.Now - kickStartTime > Cooldown
        && CanStrike && Player.IsEnoughStaminaForAction(StaminaActionType.Kick, 1);

    public override void OnActorChange(IPlayerActor actor)
    {
        base.OnActorChange(actor);
        currentState = KickState.Waiting;
    }

    public override void ProcessFixedUpdate()
    {
        bool isPressed = key.TakeHeld();
        switch (currentState)
        {
            case KickState.Waiting when isPressed && IsCanUseAbility():
                kickStartTime = Clock.Now;
                currentState = KickState.FindClosestTarget;
                break;
            case KickState.FindClosestTarget:
                bool hasTarget = search.Find(Presenter, search.AimOf(Presenter, cameraManager), null, out var target) != RuntimeIDUtils.UndefinedID;
                targetToRotate = target.Point;
                chest = null;
                if (pdoManager.FindChestAtHand() is var (id, middle)) (chest, targetToRotate, hasTarget) = (id, middle, true);
                if (hasTarget) currentState = KickState.RotateToTarget;
                else PlayKick();
                break;
            case KickState.RotateToTarget:
                if (!TurnTo(targetToRotate, kickStartTime)) PlayKick();
                break;
            case KickState.KickAnim:
                WaitForFoot();
                break;
            case KickState.ApplyKick:
                ApplyKick();
                currentState = KickState.Waiting;
                break;
        }
    }

    protected override void SetUp()
        => search = new(Parameters.KickCastRadius, Parameters.KickLength, MissionLayers.Kickable(Player.GetPlayerTransform().Object.World.Layers));

    private void PlayKick()
    {
        Animator.Pull(PlayerAnimationsContainer.KickAnimationStateHash);
        currentState = KickState.KickAnim;
    }

    private void WaitForFoot()
    {
        var state = Animator.State();
        if (state.Progress < AnimationWaitPercent) return;
        if (state.TagHash == PlayerAnimationsContainer.KickAnimationStateHash) currentState = KickState.ApplyKick;
        else if (Clock.Now - kickStartTime >= WaitAnimTime) currentState = KickState.Waiting;
    }

    private void ApplyKick()
    {
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseKickAbility, 1);
        Player.ConfirmStaminaAction(StaminaActionType.Kick, 1);
        soundManager.Play(SoundType.MeleeAttack, Player.GetPlayerPosition(), 0);
        var direction = Presenter.GetTransform().Forward.Flat().Unit();
        int id = search.Find(Presenter, direction, chest == null ? null : thing => thing == chest, out var hit);
        if (id == RuntimeIDUtils.UndefinedID) return;
        var owner = Dialer.Dial<IKickableManager>(id);
        owner.Kick(id, KickParameters.For(Parameters.KickParameters, owner.GetTargetType()), hit.Point, direction);
        factManager.SendEvent(new KickObjectContainer(id));
    }
}
