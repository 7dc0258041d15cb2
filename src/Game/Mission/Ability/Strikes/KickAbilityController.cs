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
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Ability.Strikes;

/// <summary>Turns the hero to the nearest thing in reach, or the chest at which he stands, and kicks it. The target's owner decides the outcome.</summary>
public sealed class KickAbilityController : ParameterisedAbility<KickAbilityParameters>
{
    private enum KickState { Waiting, FindClosestTarget, RunUp, RotateToTarget, KickAnim, ApplyKick }

    /// <summary>Share of the clip at which the foot arrives.</summary>
    private const float AnimationWaitPercent = 0.26f;

    /// <summary>Seconds after which he gives up, if something else has taken his body over.</summary>
    private const float WaitAnimTime = 0.5f;

    /// <summary>Seconds after the kick has landed in which a blow would still tear his foot back.</summary>
    private const float FollowThrough = 0.18f;

    /// <summary>Metres from the end of his foot to the middle of somebody whom it meets.</summary>
    private const float ArmsReach = 0.5f;

    /// <summary>
    /// Cosine of the angle to the view within which he turns to an attacker, and of that within which his foot still meets one. And what lets any angle do.
    /// </summary>
    private const float LeastAhead = 0.3f, FootAhead = 0.8f, AllRound = -2;

    /// <summary>Metres within which an attacker keeps him from turning to somebody who only stands by.</summary>
    private const float BrawlDistance = 7;

    /// <summary>Metres a second at which he slides to where his foot meets its target, and the deepest drop on that way that counts as ground.</summary>
    private const float SlideSpeed = 5, DeepestDrop = 0.8f;

    /// <summary>Metres that somebody can go in one step, and from the middle of his body to its side.</summary>
    private const float LongestStep = 0.3f, BodyRadius = 0.22f;

    /// <summary>Height in metres of his hips up to which somebody lies; from there on he gets up.</summary>
    private const float Knee = 0.5f;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private IAttackers[] attackers = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IMeleeTargetManager meleeTargetManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly List<Vector3> foes = [];
    private readonly List<int> people = [];

    private ReachSearch search = null!;
    private AbilityKey key;
    private KickState currentState;
    private double kickStartTime = double.NegativeInfinity, landedAt = double.NegativeInfinity;

    /// <summary>What he kicks, and where his foot shall meet it.</summary>
    private int aimedAt;
    private Vector3 targetToRotate;

    /// <summary>Place of a person whom he kicks, in the last step; none for a thing, which stays where it is.</summary>
    private Vector3? place;

    /// <summary>Whether he kicks somebody who lies.</summary>
    private bool lies;

    /// <summary>Whether he has been told since the key went down that he can't kick.</summary>
    private bool isRefused;

    /// <summary>The chest that he kicks, whatever else is in reach; none at other times.</summary>
    private int? chest;

    public override bool IsStriking => currentState != KickState.Waiting || Clock.Now - landedAt < FollowThrough;

    private bool HasRecharged => Clock.Now - kickStartTime > Cooldown;

    private bool IsReady => currentState == KickState.Waiting && HasRecharged && CanStrike;

    private bool HasStamina => Player.IsEnoughStaminaForAction(StaminaActionType.Kick, 1);

    public override void SetInput(float value)
    {
        // Whoever hands on a press answers one that is in vain from the start.
        if (value >= 1 && !key.IsHeld)
        {
            isRefused = HasRecharged && !IsCanUseAbility();
            if (IsReady && !HasStamina) LackBreath();
        }

        key.Set(value);
    }

    public override double GetStartTime() => kickStartTime;

    public override bool IsCanUseAbility() => IsReady && HasStamina;

    public override void OnActorChange(IPlayerActor actor)
    {
        base.OnActorChange(actor);
        currentState = KickState.Waiting;
    }

    public override void ProcessFixedUpdate()
    {
        bool isFree = IsFree, isPressed = key.TakePress(isFree) || (isFree && key.IsHeld);
        if (isPressed && !isRefused && IsReady && !HasStamina)
        {
            isRefused = true;
            LackBreath();
            soundManager.Play(SoundType.Refused, 0);
        }
        switch (currentState)
        {
            case KickState.Waiting when isPressed && IsCanUseAbility():
                kickStartTime = Clock.Now;
                currentState = KickState.FindClosestTarget;
                break;
            case KickState.FindClosestTarget:
                var aim = search.AimOf(Presenter, cameraManager);
                int found = FindTarget(aim, LeastAhead, out var target);
                // Before he kicks a barrel he turns round to whoever is upon him, or to an enemy who only stands there.
                if (!IsStandingAttacker(found) && !IsStandingEnemy(found) && FindTarget(aim, AllRound, out var near) is var other
                    && (IsStandingAttacker(other) || IsStandingEnemy(other)))
                    (found, target) = (other, near);
                if (found == RuntimeIDUtils.UndefinedID) found = FindBeside(aim, out target);
                chest = null;
                if (pdoManager.FindChestAtHand() is var (id, middle)) (chest, found, target) = (id, id, target with { Point = middle });
                Mean(found, target.Point);
                if (found == RuntimeIDUtils.UndefinedID)
                {
                    // A kick at nobody goes where the player looks.
                    targetToRotate = Presenter.GetTransform().Position + aim;
                    if (Actor is DefaultPlayerActor onFoot) aimedAt = onFoot.Fight.BeginRunUp();
                }
                currentState = found == aimedAt ? KickState.RotateToTarget : KickState.RunUp;
                break;
            case KickState.RunUp:
                bool isThere = Reaches(aimedAt, out var fallen);
                if (Actor is DefaultPlayerActor runner && runner.RunUpToKick(isThere)) break;
                // Whoever does not get there has not kicked yet.
                currentState = isThere ? KickState.RotateToTarget : KickState.Waiting;
                kickStartTime = Clock.Now;
                Mean(aimedAt, fallen.Point);
                break;
            case KickState.RotateToTarget:
                if (!TurnTo(targetToRotate, kickStartTime)) PlayKick();
                CloseIn();
                break;
            case KickState.KickAnim:
                CloseIn();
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

    /// <summary>Tells the player why his kick doesn't come: in the middle of a fight nobody looks at a gauge.</summary>
    private void LackBreath()
    {
        Player.FallShortOfStamina();
        commonGameUIController.CreateInGameLocalisationMessage("Out of breath", MessageType.Chase);
    }

    private void Mean(int target, Vector3 point)
    {
        (aimedAt, place, targetToRotate) = (target, meleeTargetManager.GetTargetPosition(target), point);
        lies = npcManager.IsNPCInRagdoll(target) && place?.Y < Presenter.GetTransform().Position.Y + Knee;
    }

    /// <summary>
    /// Finds whom he kicks: an attacker who is about to strike, else one who stands where he looks, else the nearest to that, and after those an enemy who
    /// has not attacked yet. Only then comes whatever else is there, such as a barrel or somebody who lies.
    /// </summary>
    /// <param name="aim">Where he looks.</param>
    /// <param name="leastAhead">Cosine of the widest angle to that.</param>
    /// <param name="target">Where his foot meets it.</param>
    /// <returns>Its id, or -1.</returns>
    private int FindTarget(Vector3 aim, float leastAhead, out Hit target)
    {
        var (hero, heroId) = (Presenter.GetTransform().Position, Player.GetPlayerID());
        float reach = Parameters.KickLength + ArmsReach;
        IAttackers.FindAttackers(attackers, heroId, hero, reach, foes);
        if (!foes.Exists(foe => Vector3.Dot((foe - hero).Flat().Unit(), aim) > leastAhead))
        {
            meleeTargetManager.GetTargetsInRange(hero, reach, people, isIgnoreRagdoll: true);
            foreach (int id in people)
                if (IsStandingEnemy(id)) foes.Add(meleeTargetManager.GetTargetPosition(id)!.Value);
        }
        var striker = fightTurns.FindStriker(heroId);
        var (nearest, best, strikes) = (aim, leastAhead, false);
        foreach (var foe in foes)
        {
            var way = (foe - hero).Flat().Unit();
            float ahead = Vector3.Dot(way, aim);
            if (ahead > leastAhead && (foe == striker || (ahead > best && !strikes))) (nearest, best, strikes) = (way, ahead, foe == striker);
        }

        ReadOnlySpan<Vector3> ways = strikes ? [nearest, aim] : [aim, nearest];
        foreach (var accepts in (ReadOnlySpan<Predicate<int>?>)[IsStandingAttacker, IsStandingEnemy, null])
            foreach (var way in ways)
                if (search.Find(Presenter, way, accepts, out target) is var id and not RuntimeIDUtils.UndefinedID) return id;
        target = default;
        return RuntimeIDUtils.UndefinedID;
    }

    /// <summary>
    /// Finds the nearest person beside where he looks; whoever lies comes last. While somebody attacks him, he means none who only stands by.
    /// </summary>
    /// <param name="aim">Where he looks.</param>
    /// <param name="target">Where his foot meets that person.</param>
    /// <returns>The person's id, or -1.</returns>
    private int FindBeside(Vector3 aim, out Hit target)
    {
        var hero = Presenter.GetTransform().Position;
        target = default;
        bool isInBrawl = IAttackers.HasAttacker(attackers, Player.GetPlayerID(), hero, BrawlDistance);
        float reach = Parameters.KickLength + ArmsReach;
        meleeTargetManager.GetTargetsInRange(hero, reach, people, isIgnoreRagdoll: false);
        var (nearest, least) = (RuntimeIDUtils.UndefinedID, float.PositiveInfinity);
        foreach (int id in people)
        {
            bool isDown = npcManager.IsNPCInRagdoll(id);
            if (isDown ? !npcManager.IsNPCAlive(id) : isInBrawl) continue;
            var way = (meleeTargetManager.GetTargetPosition(id)!.Value - hero).Flat();
            float distance = way.Length() + (isDown ? reach : 0);
            if (distance >= least || Vector3.Dot(way.Unit(), aim) <= LeastAhead) continue;
            if (Reaches(id, out var hit)) (nearest, least, target) = (id, distance, hit);
        }
        return nearest;
    }

    /// <summary>Whether his foot would meet a person. Whoever gets up has nothing solid about him, but can be seen.</summary>
    private bool Reaches(int id, out Hit target)
    {
        target = default;
        if (meleeTargetManager.GetTargetPosition(id) is not { } place) return false;
        var way = (place - Presenter.GetTransform().Position).Flat();
        if (search.Find(Presenter, way.Unit(), thing => thing == id, out target) == id) return true;
        target = new() { Point = place - way.Unit() * BodyRadius };
        return npcManager.IsNPCInRagdoll(id) && way.Length() < Parameters.KickLength;
    }

    private bool IsStandingAttacker(int id) => fightTurns.IsAttacking(id, Player.GetPlayerID()) && !npcManager.IsNPCInRagdoll(id);

    /// <summary>Whether somebody stands there whom the player would not call a bystander. Things are nobody.</summary>
    private bool IsStandingEnemy(int id)
        => Actor is DefaultPlayerActor onFoot && npcManager.IsNPCAllRight(id) && !npcManager.IsNPCInRagdoll(id) && !onFoot.Fight.IsBystander(id);

    /// <summary>
    /// Slides to where his foot meets its target, and keeps facing it. With people who stand that is on the side from which the player sees it arrive.
    /// </summary>
    private void CloseIn()
    {
        if (aimedAt == RuntimeIDUtils.UndefinedID || chest != null) return;
        // People walk on meanwhile. Whoever falls or gets up is elsewhere from one step to the next, but not his body.
        var (before, body) = (place, Presenter.GetTransform());
        place = meleeTargetManager.GetTargetPosition(aimedAt);
        if (place - before is { } step && step.Length() < LongestStep) targetToRotate += step;
        var way = (targetToRotate - body.Position).Flat();
        var side = way.Unit();
        if (place != null && !lies)
        {
            bool isSeenFromLeft = cameraManager.GetGameCameraTransform().ToLocal(body.Position).X > 0;
            side = StrikingSide.Choose(side, cameraManager.GetLookDirection().Flat().Unit(), isSeenFromLeft);
        }

        var slide = way - side * Parameters.ContactDistance;
        var foot = body.Position + slide + Vector3.UnitY * DeepestDrop;
        if (!World.Physics.IsBlocked(foot, foot - Vector3.UnitY * (2 * DeepestDrop), MissionLayers.FixedGround(World.Layers))) return;
        Animator.Slide = (slide / Clock.Delta).ClampLength(SlideSpeed);
        if (currentState == KickState.KickAnim && way != Vector3.Zero) body.Rotation = Rotations.Look(way);
    }

    private void PlayKick()
    {
        Animator.SetClip(PlayerAnimationsContainer.KickAnimationName, lies ? Parameters.LowClip : null);
        Animator.Pull(PlayerAnimationsContainer.KickAnimationStateHash);
        currentState = KickState.KickAnim;
        fightTurns.NoteKick(aimedAt);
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
        landedAt = Clock.Now;
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseKickAbility, 1);
        Player.ConfirmStaminaAction(StaminaActionType.Kick, 1);
        soundManager.Play(SoundType.MeleeAttack, Player.GetPlayerPosition(), 0);
        var direction = Presenter.GetTransform().Forward.Flat().Unit();
        Hit hit;
        int id = chest == null ? FindTarget(direction, FootAhead, out hit) : search.Find(Presenter, direction, thing => thing == chest, out hit);
        if (id == RuntimeIDUtils.UndefinedID && chest == null && npcManager.IsNPCInRagdoll(aimedAt) && Reaches(aimedAt, out hit)) id = aimedAt;
        if (id == RuntimeIDUtils.UndefinedID || fightTurns.HasSlipped(id)) return;
        var owner = Dialer.Dial<IKickableManager>(id);
        // One feels that it has met something.
        Animator.HitStop(HumanoidFightController.LastBlowStop);
        cameraManager.StartCameraEffect(CameraEffectType.Push, 1);
        owner.Kick(id, KickParameters.For(Parameters.KickParameters, owner.GetTargetType()), hit.Point, direction);
        factManager.SendEvent(new KickObjectContainer(id));
    }
}
