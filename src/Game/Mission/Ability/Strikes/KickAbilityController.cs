using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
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
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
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

    /// <summary>Metres from the end of his foot to the middle of somebody whom it meets.</summary>
    private const float ArmsReach = 0.5f;

    /// <summary>Cosine of the angle to the view within which he turns to an attacker.</summary>
    private const float LeastAhead = 0.3f;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private IAttackers[] attackers = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private INPCManager npcManager = null!;

    private readonly List<Vector3> foes = [];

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
                bool hasTarget = FindTarget(out var target);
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

    /// <summary>What the player looks at, else the attacker in reach who stands nearest to that: between two of them he would kick the air.</summary>
    private bool FindTarget(out Hit target)
    {
        var aim = search.AimOf(Presenter, cameraManager);
        if (FindToward(aim, out target) != RuntimeIDUtils.UndefinedID) return true;
        var hero = Presenter.GetTransform().Position;
        IAttackers.FindAttackers(attackers, Player.GetPlayerID(), hero, Parameters.KickLength + ArmsReach, foes);
        var (nearest, best) = (Vector3.Zero, LeastAhead);
        foreach (var foe in foes)
        {
            var way = (foe - hero).Flat().Unit();
            if (Vector3.Dot(way, aim) is var ahead && ahead > best) (nearest, best) = (way, ahead);
        }
        return nearest != Vector3.Zero && search.Find(Presenter, nearest, null, out target) != RuntimeIDUtils.UndefinedID;
    }

    /// <summary>Finds what his foot meets in a direction: an attacker who stands rather than whoever lies before him.</summary>
    private int FindToward(Vector3 direction, out Hit target)
    {
        int id = search.Find(Presenter, direction, thing => fightTurns.IsAttacking(thing, Player.GetPlayerID()) && !npcManager.IsNPCInRagdoll(thing), out target);
        return id != RuntimeIDUtils.UndefinedID ? id : search.Find(Presenter, direction, null, out target);
    }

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
        Hit hit;
        int id = chest == null ? FindToward(direction, out hit) : search.Find(Presenter, direction, thing => thing == chest, out hit);
        if (id == RuntimeIDUtils.UndefinedID) return;
        var owner = Dialer.Dial<IKickableManager>(id);
        // One feels that it has met something.
        Animator.HitStop(HumanoidFightController.LastBlowStop);
        cameraManager.StartCameraEffect(CameraEffectType.Push, 1);
        owner.Kick(id, KickParameters.For(Parameters.KickParameters, owner.GetTargetType()), hit.Point, direction);
        factManager.SendEvent(new KickObjectContainer(id));
    }
}
