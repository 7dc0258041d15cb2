using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Melee combat of the hero. It selects targets automatically, and hits everything else in front of him.</summary>
public sealed class PlayerFightController(IMeleeTargetManager meleeTargetManager, IUniversalDialer dialer, LayerMask groundLayerMask,
    ISoundManager soundManager, IExplosionManager explosionManager, IStatsManager statsManager, INPCManager npcManager,
    FightTurns turns) : HumanoidFightController(dialer, groundLayerMask, soundManager, explosionManager, playerManager: null, turns)
{
    private const float MaxChaseDistance = 5, MaxSourceDistance = 3;

    /// <summary>
    /// Metres within which he runs up to an enemy who is in view, as after he has backed off, and most degrees beside where the player points for that.
    /// </summary>
    private const float MaxRunUp = 7, InView = 40;

    /// <summary>
    /// Metres within which he steps up to somebody who lies, and up to which nothing that stands on the ground between them matters.
    /// </summary>
    private const float FallenReach = 4.2f, ArmsLength = 1.6f;

    /// <summary>Metres within which he runs up to somebody who lies in view, which is as far as a kick throws people.</summary>
    private const float ThrownReach = 5.6f;

    /// <summary>
    /// Degrees beside where the player points that weigh as much as a metre more to go: while he steers, and while he leaves the choice to the hero.
    /// </summary>
    private const float DegreesPerMetre = 8, DegreesPerMetreUnsteered = 60;

    /// <summary>Metres that somebody is ahead who was struck last, and who is about to strike; and that somebody is behind who lies.</summary>
    private const float Loyalty = 1.5f, Threat = 2, Fallen = 1;

    /// <summary>Degrees beside where the player points from which on he does not see somebody, and metres that such a one is behind unless he comes next.</summary>
    private const float Unseen = 55, UnseenHandicap = 2;

    /// <summary>Metres within which somebody is in reach, and degrees beside where the player points within which he is in the middle of the picture.</summary>
    private const float InReach = 3.5f, InMiddle = 15;

    /// <summary>Metres that somebody is behind whose guard would stop the blow.</summary>
    private const float GuardHandicap = 4;

    /// <summary>Seconds for which he reels before he strikes again.</summary>
    private const double Reeling = 0.25;

    /// <summary>Metres a second of a step away from an attacker beside the speed of his legs, and the seconds for which it lasts.</summary>
    private const float DodgeSpeed = 4, DodgeSeconds = 0.2f;

    /// <summary>Least metres a second at which he goes on from there, also while he turns round, and the seconds after which he surely runs.</summary>
    private const float RetreatSpeed = 3;
    private const double RetreatSeconds = 1.5;

    /// <summary>Seconds after the last attacker has fallen for which a blow too many still hurts nobody else, and no car.</summary>
    private const double BrawlMemory = 2.5;

    /// <summary>Metres within which an attacker who is still on his way already makes it a brawl.</summary>
    private const float Coming = 15;

    /// <summary>Degrees a second by which he turns to where he strikes the air.</summary>
    private const float TurnSpeed = 900;

    /// <summary>Metres a second at which he goes on where the player steers him while he strikes the air.</summary>
    private const float StrollSpeed = 1.8f;

    /// <summary>Most degrees beside where the player points for a blow that he aims at somebody.</summary>
    private const float Aimed = 50;

    /// <summary>Hits in a row of which the last one staggers, unless they are cuts, and the seconds from one to the next of them.</summary>
    private const int HitsToStagger = 3;
    private const double RowSeconds = 2.2;

    /// <summary>Balance damage from which on a weapon breaks guards, and times as much harm a lighter one does that staggers.</summary>
    private const float Heavy = 60, LightStaggering = 2.1f;

    /// <summary>Seconds from one blow to the next from which on he has waited for the right moment.</summary>
    private const double Wait = 1.1;

    /// <summary>Seconds from the end of a blow to the next one from which on he has looked round, and is no longer easy to read.</summary>
    private const double Look = 0.35;

    /// <summary>Seconds after a blow at a guard in which he can't strike.</summary>
    private const double Bounce = 0.6;

    private readonly List<int> targets = [];
    private readonly List<(int ID, Box Body)> pursuers = [];
    private readonly List<ISourceWithID> targetsInFrontPlayer = [];
    private double currentAimTime = double.NegativeInfinity;
    private float weaponDelayTime;
    private double pressedAt = double.NegativeInfinity;
    private double restsUntil;
    private double brawlUntil = double.NegativeInfinity;
    private bool isInBrawl;
    private bool isAimed;

    /// <summary>Hits in a row at the same one, and when the last one landed.</summary>
    private int row, struck = Nobody;
    private double landedAt = double.NegativeInfinity, begunAt = double.NegativeInfinity;
    private bool hasWaited;

    /// <summary>Number of blows without a look round, and when the last one was over.</summary>
    private int hasty;
    private double overAt = double.NegativeInfinity;

    /// <summary>The middle of the chest that he strikes; none while he strikes people.</summary>
    private Vector3? chest;

    /// <summary>The arc that the end of his weapon draws into the air; none for bare hands.</summary>
    private TrailRenderer? arc;

    /// <summary>The target that his last blow did not reach, perhaps since something stands between them. Others are hit before it.</summary>
    private int outOfReach = Nobody;

    /// <summary>Whether he is light on his feet, and can hold his blows back in a brawl, so that they hit only his attackers. Robots and giants can't.</summary>
    public bool IsCareful { get; set; }

    /// <summary>Whether somebody has no part in a fight.</summary>
    public Predicate<int> IsBystander { get; init; } = _ => false;

    /// <summary>Whether a boss fights him, who need not be near for that.</summary>
    public Func<bool> FacesBoss { get; init; } = () => false;

    /// <summary>Finds the chest at which he stands, for which his blows are then meant.</summary>
    public Func<(int Id, Vector3 Middle)?> ChestAtHand { get; init; } = () => null;

    /// <summary>Whether the camera looks over his left shoulder.</summary>
    public Func<bool> IsSeenFromLeft { get; init; } = () => false;

    /// <summary>The degrees by which a place lies beside where the player points.</summary>
    public required Func<Vector3, float> MissOf { get; init; }

    /// <summary>Whether the player points at somebody, with the keys or by looking around. Else the view only follows the fight.</summary>
    public Func<bool> IsSteered { get; init; } = () => true;

    /// <summary>Where the one stands whom he strikes at the moment; none once that one has been taken away.</summary>
    public Vector3? Opponent => IsProcessed && CurrentTarget != Nobody ? FindOpponent() : null;

    /// <summary>Whether he strikes somebody who lies.</summary>
    public bool IsOpponentDown => npcManager.IsNPCInRagdoll(CurrentTarget);

    /// <summary>Whether a press waits for its blow.</summary>
    public bool HasWish => Body.Clock.Now - pressedAt is >= 0 and var age && age < EarlyPress.Seconds;

    /// <summary>Whether he has got over his last blow, also if he has walked out of it.</summary>
    public bool IsRested => Body.Clock.Now >= restsUntil;

    /// <summary>The level direction in which the player looks.</summary>
    public required Func<Vector3> View { get; init; }

    /// <summary>The direction in which the player steers him; none while he lets him stand.</summary>
    public Func<Vector3?> WishedWay { get; init; } = () => null;

    /// <summary>Called when a blow of his lands.</summary>
    public Action? Landed { get; init; }

    /// <summary>Called with the place where something hard stops a blow of his.</summary>
    public Action<Vector3>? Stopped { get; init; }

    /// <summary>Notes that the player has pressed the key for a blow. During another one it counts for the next.</summary>
    public void Press() => pressedAt = Body.Clock.Now;

    /// <summary>Whether anybody is near enough to be struck, if after a few steps.</summary>
    public bool IsAnybodyNear()
    {
        meleeTargetManager.GetTargetsInRange(Place.Position, MaxRunUp, targets, isIgnoreRagdoll: false);
        return targets.Exists(CanGetAt);
    }

    /// <summary>Ends a blow that has landed for somebody who wants to get away. The next one comes no sooner for that.</summary>
    public void WalkOut()
    {
        restsUntil = Body.Clock.Now + RecoverySeconds;
        Release();
    }

    /// <summary>Leaves his body to a strike that is no blow, such as a kick. Call it in each step of that.</summary>
    public void GiveWay()
    {
        Release();
        if (HasWish) KeepWish();
    }

    /// <summary>
    /// Chooses somebody a few steps off for a strike that is no blow, such as a kick: an enemy to whom his fists would turn, too, and whoever lies in view
    /// only while nobody stands against him.
    /// </summary>
    /// <returns>The one to whom <see cref="RunUp"/> takes him, or -1.</returns>
    public int BeginRunUp()
    {
        if (!IsCareful) return Nobody;
        meleeTargetManager.GetTargetsInRange(Place.Position, MaxRunUp, targets, isIgnoreRagdoll: false);
        targets.RemoveAll(target => npcManager.IsNPCInRagdoll(target)
            ? !npcManager.IsNPCAlive(target) || MissOf(PlaceOf(target)) > Unseen || !HasWayTo(PlaceOf(target))
                || meleeTargetManager.GetDistanceToTarget(target, Place.Position) > ThrownReach
            : IsBystander(target));
        int found = ChooseTarget();
        if (found == Nobody || (!npcManager.IsNPCInRagdoll(found) && !(CanGetAt(found) && HasWayTo(PlaceOf(found))))) return Nobody;
        (CurrentTarget, chest) = (found, null);
        BeginChase();
        return found;
    }

    /// <summary>Takes a step of a run-up; false once it is over.</summary>
    /// <param name="isThere">Whether he need not come nearer.</param>
    public bool RunUp(bool isThere)
    {
        CheckGround();
        if (!OnGround || FindOpponent() == null) return false;
        TurnToTarget();
        return Chase(isThere ? 0 : 1);
    }

    /// <summary>Makes up for what his legs lack in speed on the first steps away from an attacker.</summary>
    /// <param name="way">Where he wants to go.</param>
    /// <param name="seconds">Since he wants it.</param>
    public void Dodge(Vector3 way, double seconds)
    {
        Turns.NoteRetreat(Id);
        hasty = 0;
        if (!IsCareful || seconds > RetreatSeconds || !HasGround(way)) return;
        way = way.Flat().Unit();
        var legs = Place.DirectionToWorld(new(ControlledAnimator.Speed.X, 0, ControlledAnimator.Speed.Y));
        float push = seconds < DodgeSeconds ? DodgeSpeed : MathF.Max(0, RetreatSpeed - Vector3.Dot(legs, way));
        ControlledAnimator.Slide = way * push;
    }

    public override void SetWeapon(IWeapon weapon, Transform? muzzle)
    {
        base.SetWeapon(weapon, muzzle);
        bool isBlade = weapon.DmgType == DamageType.Slice;
        arc = muzzle == null ? null : muzzle.Object.Find<TrailRenderer>() ?? muzzle.Object.Add(new TrailRenderer
        {
            Seconds = 0.28f, Width = 0.09f, EndWidth = 0.2f, Spacing = 0.05f, IsDrawing = false,
            Colour = isBlade ? new(0.45f, 0.8f, 1, 1) : new(1, 0.85f, 0.6f, 0.8f), Glow = isBlade ? 1.8f : 1.2f,
        });
    }

    /// <summary>Draws the arc of a blow while it goes forward. Call it in every step, as a blow may be broken off.</summary>
    public void ShowArc() => arc?.IsDrawing = IsSwinging;

    public void SetWeaponDelay(float delay) => weaponDelayTime = delay;

    /// <summary>Notes that he is aiming a gun right now.</summary>
    public void NoteAiming() => currentAimTime = Body.Clock.Now;

    public void SourceInFrontPlayer(ISourceWithID source)
    {
        if (!targetsInFrontPlayer.Contains(source)) targetsInFrontPlayer.Add(source);
    }

    public void SourceOutFrontPlayer(ISourceWithID source) => targetsInFrontPlayer.Remove(source);

    public override void MoveAndAttackProcess()
    {
        // Whom he strikes may have been taken away.
        if (IsProcessed && Opponent == null) CurrentTarget = Nobody;
        base.MoveAndAttackProcess();
        overAt = Body.Clock.Now;
        if (IsProcessed && pressedAt >= begunAt) KeepWish();
        // A blow at nobody goes where the player looks.
        if (IsCareful && IsProcessed && CurrentTarget == Nobody)
        {
            Place.Rotation = Rotations.Toward(Place.Rotation, Rotations.Look(View()), TurnSpeed * Body.Clock.Delta);
            if (chest == null && WishedWay() is { } way && HasGround(way)) ControlledAnimator.Slide = way.Flat().Unit() * StrollSpeed;
        }
        if (IsTargetInRagdoll && CurrentTarget != outOfReach) npcManager.StayNPCInRagdoll(CurrentTarget);
    }

    protected override void SelectTarget()
    {
        meleeTargetManager.GetTargetsInRange(Place.Position, MaxRunUp, targets, isIgnoreRagdoll: false);
        if (IsAnyoneComing() || FacesBoss()) brawlUntil = Body.Clock.Now + BrawlMemory;
        isInBrawl = IsCareful && Body.Clock.Now < brawlUntil;
        // Only a player who looks at a passer-by means him.
        if (IsCareful) targets.RemoveAll(target => IsBystander(target) && (isInBrawl || MissOf(PlaceOf(target)) > InView));
        targets.RemoveAll(target => !CanGetAt(target));
        if (outOfReach != Nobody && targets.Count > 1) targets.Remove(outOfReach);
        pressedAt = double.NegativeInfinity;
        if (ChestAtHand() is var (id, middle))
        {
            (CurrentTarget, chest, IsTargetInRagdoll, IsEnemyTransformer) = (id, middle, false, false);
            return;
        }
        chest = null;
        CurrentTarget = ChooseTarget();
        isAimed = CurrentTarget != Nobody && IsSteered() && MissOf(PlaceOf(CurrentTarget)) < Aimed;
        IsTargetInRagdoll = CurrentTarget != Nobody && npcManager.IsNPCInRagdoll(CurrentTarget);
        IsEnemyTransformer = CurrentTarget != Nobody && npcManager.IsNpcTransformer(CurrentTarget);
    }

    protected override bool IsGroundLevelKick()
        => chest != null || IsTargetInRagdoll || (IsFighterTransformer && !IsEnemyTransformer);

    protected override float GetCurrentAnimationSpeed(MeleeFightMoveInfo move)
        => move.AnimationSpeed * (1 + statsManager.GetStatValue(StatTypes.MeleeAttackSpeed));

    protected override Vector3 GetTargetPosition() => FindOpponent() ?? Place.Position;

    /// <summary>He kicks whoever lies, whatever he holds.</summary>
    protected override Vector3 GetHitPosition() => IsKick ? base.GetHitPosition() : WeaponMuzzleTransform?.Position ?? base.GetHitPosition();

    /// <summary>A player wants to feel that he has struck, even with a hammer.</summary>
    protected override float LongestWindUp => 0.33f;

    protected override float LungeShare => 0.7f;

    protected override float SlideSpeed => IsCareful ? 5.5f : base.SlideSpeed;

    protected override bool RunsUp => IsCareful;

    /// <summary>Always true: the player wants his own blow to land, so the hero steps up to his enemy.</summary>
    protected override bool MayCloseIn() => true;

    protected override bool IsEvaded => Turns.HasSlipped(CurrentTarget);

    protected override Vector3 ChooseSide(Vector3 way) => IsCareful ? StrikingSide.Choose(way, View(), IsSeenFromLeft()) : way;

    protected override bool IsAimed => isAimed;

    protected override bool Staggers => CurWeapon.DmgType == DamageType.Blunt && IsInRow && row + 1 == HitsToStagger;

    protected override float StaggeringShare
        => CurWeapon.DmgType == DamageType.Blunt && CurWeapon.EquilibriumDamage < Heavy ? LightStaggering : base.StaggeringShare;

    /// <summary>With a gun in his hand he can only kick, which no guard stops.</summary>
    protected override bool BreaksGuards => !IsCareful || CurWeapon is null || CurWeapon.EquilibriumDamage >= Heavy;

    private bool IsInRow => CurrentTarget == struck && Body.Clock.Now - landedAt < RowSeconds;

    /// <summary>
    /// Whether he has waited for a blow of his target's, and strikes into it or after it has missed. Among several he has to mean that one.
    /// </summary>
    protected override bool IsCounter => hasWaited && Turns.IsOpen(CurrentTarget) && (isAimed || !Turns.HasCompany(CurrentTarget));

    protected override void OnBegun()
    {
        double now = Body.Clock.Now;
        (hasWaited, begunAt) = (now - begunAt > Wait, now);
        hasty = now - Math.Max(overAt, restsUntil) > Look ? 1 : hasty + 1;
        Turns.NoteBlow(Id, hasty, BreaksGuards);
    }

    protected override void OnLanded()
    {
        outOfReach = Nobody;
        (row, struck, landedAt) = (Staggers || IsCounter ? 0 : IsInRow ? row + 1 : 1, CurrentTarget, Body.Clock.Now);
        Landed?.Invoke();
    }

    protected override void OnBlocked()
    {
        (row, hasty, pressedAt, restsUntil) = (0, 0, double.NegativeInfinity, Body.Clock.Now + Bounce);
        OnStopped();
    }

    protected override void OnStopped() => Stopped?.Invoke(GetHitPosition());

    protected override void OnMissed() => (outOfReach, hasty) = (CurrentTarget, 0);

    protected override void OnBroken() => pressedAt = Body.Clock.Now + Reeling;

    /// <summary>Lowers the gun some time after the last shot or blow.</summary>
    protected override void UpdateAim()
    {
        if (Body.Clock.Now - currentAimTime >= weaponDelayTime) ControlledAnimator.Set(HumanoidAnimationsContainer.AimAnimationParameterHash, false);
    }

    protected override void TryOtherHit()
    {
        var hitPosition = GetHitPosition();
        for (int i = targetsInFrontPlayer.Count - 1; i >= 0; i--)
        {
            var source = targetsInFrontPlayer[i];
            if (!source.GetMainObjectTransform().Object.IsAlive)
            {
                targetsInFrontPlayer.RemoveAt(i);
                continue;
            }
            // To its nearest side: the middle of a long car is out of reach for whoever stands before it. The weapon may have changed since
            // somebody came near.
            var side = source.GetSourceCollider()?.ClosestPoint(Place.Position) ?? source.GetMainObjectPosition();
            if (Vector3.Distance(side, Place.Position) > MaxSourceDistance || source.GetID() == CurrentTarget || !CanStrikeAside(source)) continue;
            var place = Vector3.Lerp(source.GetMainObjectPosition(), Place.Position, 0.4f);
            bool isBlocked = !BreaksGuards && Turns.IsGuarded(source.GetID(), Place.Position);
            Hit(source.GetID(), place.WithY(hitPosition.Y), isBlocked ? BlockedShare : 1, isBlocked ? HitCondition.IsBlocked : HitCondition.None);
        }
    }

    /// <summary>
    /// Whether a blow also hits this one. Only blades hit several people at a time, and they pass above whoever lies. In a brawl he spares whoever has no
    /// part in it. A blow at somebody spares the car beside which he stands or lies, and one at a chest hits nothing else.
    /// </summary>
    private bool CanStrikeAside(ISourceWithID source) => chest == null && source.GetSourceOwnerType() switch
    {
        SourceOwnerType.NPC => CurWeapon?.DmgType == DamageType.Slice && !IsKick && !IsStopped && !npcManager.IsNPCInRagdoll(source.GetID())
            && !(isInBrawl && IsBystander(source.GetID())),
        SourceOwnerType.Vehicle => !isInBrawl && (!IsCareful || CurrentTarget == Nobody),
        _ => true,
    };

    /// <summary>However long a blow or kick takes, a press during it counts for the next blow.</summary>
    private void KeepWish() => pressedAt = Math.Max(pressedAt, Body.Clock.Now - EarlyPress.Seconds / 2);

    private Vector3? FindOpponent()
    {
        if (chest is { } lid) return lid.WithY(Place.Position.Y);
        if (meleeTargetManager.GetTargetPosition(CurrentTarget) is not { } place) return null;
        return Vectors.Toward(place, Place.Position.WithY(place.Y), meleeTargetManager.GetTargetGirth(CurrentTarget));
    }

    private bool IsAnyoneComing()
    {
        npcManager.FindPursuers(Id, pursuers);
        foreach (var (_, body) in pursuers)
            if (Vector3.Distance(body.Centre, Place.Position) < Coming) return true;
        return false;
    }

    /// <summary>The place of somebody in range.</summary>
    private Vector3 PlaceOf(int target) => meleeTargetManager.GetTargetPosition(target)!.Value;

    /// <summary>
    /// Whether he could strike somebody, if after a few steps. He takes none against something that stands in his way.
    /// </summary>
    private bool CanGetAt(int target)
    {
        float distance = meleeTargetManager.GetDistanceToTarget(target, Place.Position);
        if (!IsCareful) return distance < MaxChaseDistance;
        if (distance < ArmsLength) return true;
        var place = PlaceOf(target);
        if (npcManager.IsNPCInRagdoll(target)) return distance < (MissOf(place) < InView ? ThrownReach : FallenReach) && HasWayTo(place);
        return (distance < MaxChaseDistance || (!IsBystander(target) && MissOf(place) < InView)) && HasWayTo(place);
    }

    /// <summary>
    /// Chooses whom the player means: who is near and close to where he points, else who is about to strike. Whoever lies has to wait while others stand
    /// against him, and whoever is out of the picture while one in the middle of it is in reach.
    /// </summary>
    private int ChooseTarget()
    {
        if (targets.Exists(target => Turns.IsAttacking(target, Id) && !npcManager.IsNPCInRagdoll(target))) targets.RemoveAll(npcManager.IsNPCInRagdoll);
        if (targets.Exists(target => MissOf(PlaceOf(target)) < InMiddle && meleeTargetManager.GetDistanceToTarget(target, Place.Position) < InReach))
            targets.RemoveAll(target => MissOf(PlaceOf(target)) > Unseen);
        float degreesPerMetre = IsSteered() ? DegreesPerMetre : DegreesPerMetreUnsteered;
        int best = Nobody;
        float least = float.PositiveInfinity;
        foreach (int target in targets)
        {
            var place = PlaceOf(target);
            float miss = MissOf(place), cost = Vector3.Distance(place, Place.Position) + miss / degreesPerMetre;
            if (target == CurrentTarget) cost -= Loyalty;
            if (Turns.MenaceTo(target, Id) == Menace.IsNext) cost -= Threat;
            else if (miss > Unseen) cost += UnseenHandicap;
            if (npcManager.IsNPCInRagdoll(target)) cost += Fallen;
            if (!BreaksGuards && Turns.IsGuarded(target, Place.Position)) cost += GuardHandicap;
            if (cost < least) (best, least) = (target, cost);
        }
        return best;
    }
}
