using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Control;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>Moves to a target.</summary>
internal sealed class ChaseAction : NPCAction
{
    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;
    public float MoveInput { get; init; } = 1;

    /// <summary>Distance to the target at which he stops, in metres; 0 for the usual one.</summary>
    public float StopDistance { get; init; }

    public override void DoAction(NPCBehaviourController runner)
    {
        var body = runner.Controller;
        (body.ForwardInputWithoutAim, body.IsToIgnoreFrontBlockers) = (MoveInput, false);
        body.SetMovementPoint(runner.FindPosition(TargetType), StopDistance);
    }
}

/// <summary>Runs up to somebody for a blow. Of several each comes from a side of his own.</summary>
internal sealed class RunUpAction : NPCAction
{
    /// <summary>Metres from the target between which he heads for his side, and the share of them that he has left there.</summary>
    private const float Nearest = 2, Furthest = 9, Left = 0.55f;

    /// <summary>Degrees by which the most urgent push turns his way round the target.</summary>
    private const float Turn = 45;

    private const float StopDistance = 0.6f;

    /// <summary>Metres above or below the target from which on only the straight way surely leads up or down to it.</summary>
    private const float Level = 1;

    [Inject] private FightTurns fightTurns = null!;

    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;

    public override void DoAction(NPCBehaviourController runner)
    {
        var target = runner.Find(TargetType);
        (runner.Controller.ForwardInputWithoutAim, runner.Controller.IsToIgnoreFrontBlockers) = (1, false);
        runner.Controller.SetMovementPoint(target.Transform is { } body ? FindPoint(runner, target.ID, body.Position) : null, StopDistance);
    }

    private Vector3 FindPoint(NPCBehaviourController runner, int target, Vector3 centre)
    {
        var off = runner.Position - centre;
        if (off.Length() is < Nearest or > Furthest || MathF.Abs(off.Y) > Level) return centre;
        fightTurns.NoteRunUp(runner.ID, runner.Position, target);
        if (!fightTurns.IsCrowded(runner.ID, centre, out float push) || push == 0) return centre;
        var way = Vector3.Transform(off.Flat() * Left, Rotations.Yaw(Math.Clamp(push, -1, 1) * -Turn));
        return runner.FreePartOf(centre, way, out _) == way ? centre + way : centre;
    }
}

/// <summary>Quickens a policeman who is after somebody that runs on and on: he catches up unless that one sprints, or has turned a corner.</summary>
internal sealed class RunDownAction : NPCAction
{
    /// <summary>Factor for the pace that makes a run a sprint.</summary>
    private const float Pace = 2;

    [Inject] private IPoliceManager policeManager = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        if (policeManager.IsPlayerFleeing() && policeManager.IsIDCop(runner.ID)) runner.Controller.ForwardInputWithoutAim *= Pace;
    }
}

internal sealed class StopMoveAction : NPCAction
{
    public override void DoAction(NPCBehaviourController runner) => runner.Controller.SetMovementPoint(null);
}

/// <summary>Whether he may leave his gun for a blow at the target, which a crowd does not do at once. Whoever has none always may.</summary>
internal sealed class MayBrawlDecision : NPCDecision
{
    [Inject] private FightTurns fightTurns = null!;

    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;

    public override bool GetDecision(NPCBehaviourController runner)
        => !(runner.Arms.HasShield || runner.Arms.IsHaveWeaponWithType(WeaponType.Range)) || fightTurns.MayBrawl(runner.ID, runner.Position, runner.Find(TargetType).ID);
}

/// <summary>Whether he has got to the target that he comes to blows with: at arm's length, or to the second row behind those who are.</summary>
internal sealed class IsInRowDecision : NPCDecision
{
    /// <summary>Metres from the target within which the second row stands, and those that it may get away before he runs after it.</summary>
    private const float SecondRow = 4.4f, Loyalty = 1.2f;

    [Inject] private FightTurns fightTurns = null!;

    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;

    /// <summary>Metres that count as arm's length.</summary>
    public float Within { get; init; }

    public override bool GetDecision(NPCBehaviourController runner)
    {
        var target = runner.Find(TargetType);
        if (target.Transform is not { } body) return false;
        float distance = Vector3.Distance(body.Position, runner.Position);
        if (distance < Within) return true;
        bool stands = runner.Controller.InFightState;
        if (distance > SecondRow + (stands ? Loyalty : 0)) return false;
        // Whoever leaves the second row for his blow runs in as a part of it.
        return (stands && fightTurns.MenaceTo(runner.ID, target.ID) == Menace.IsNext)
            || fightTurns.StandsBehind(runner.ID, runner.Position, target.ID, body.Position);
    }
}

/// <summary>Whether a target is so near that he would rather strike than shoot. He leaves his gun later for a hero who holds one, too.</summary>
internal sealed class IsAtArmsLengthDecision : NPCDecision
{
    /// <summary>Metres within which he strikes at a gunman, and at anybody but the hero.</summary>
    private const float Grasp = 2.2f, Near = 5;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;
    public float Within { get; init; }

    public override bool GetDecision(NPCBehaviourController runner)
    {
        var target = runner.Find(TargetType);
        if (target.Transform is not { } body) return false;
        float most = target.ID != playerManager.GetPlayerID() ? Near
            : playerWeaponManager.GetHeldWeapon(ShotSlot.Shoot)?.HasRange() == true ? Grasp : float.PositiveInfinity;
        return Vector3.Distance(body.Position, runner.Position) < MathF.Min(most, Within);
    }
}

/// <summary>Whether there is more room to his left than to his right, as seen by others who attack the same target.</summary>
internal sealed class HasRoomToLeftDecision : NPCDecision
{
    [Inject] private FightTurns fightTurns = null!;

    public override bool GetDecision(NPCBehaviourController runner)
    {
        if (runner.Arms.ShootTarget is not { } target) return false;
        fightTurns.IsCrowded(runner.ID, target.Position, out float push);
        return push < 0 || (push == 0 && runner.World.Random.Chance(0.5f));
    }
}

/// <summary>Runs round the hero, at the distance at which he is.</summary>
internal abstract class RunRoundHero : NPCAction
{
    /// <summary>Degrees of the way round that he heads for at a time.</summary>
    private const float Stretch = 35;

    /// <summary>The least distance in metres at which he passes the hero.</summary>
    private const float Nearest = 9;

    /// <summary>Metres beside the hero that he needs to get past.</summary>
    private const float Passage = 2.5f;

    [Inject] private IPlayerManager playerManager = null!;

    public sealed override void DoAction(NPCBehaviourController runner)
    {
        var hero = playerManager.GetPlayerPosition();
        var off = (runner.Position - hero).Flat();
        float turn = Math.Clamp(FindTurn(runner, off), -Stretch, Stretch);
        // Straight toward a point on the circle he would come nearer with every step.
        float distance = MathF.Max(off.Length(), Nearest) / MathF.Cos(float.DegreesToRadians(turn));
        runner.Controller.ForwardInputWithoutAim = 1;
        // In a street he passes between the hero and the houses, on the side where there is room; without any he stays.
        var way = Free(turn);
        if (way.Length() < Passage) way = Free(-turn);
        if (way.Length() < Passage) way = off;
        runner.Controller.SetMovementPoint(hero + way);

        Vector3 Free(float turn) => runner.FreePartOf(hero, Vector3.Transform(off.Unit(), Rotations.Yaw(turn)) * distance, out _);
    }

    /// <summary>Finds how far round he has to go, in degrees.</summary>
    /// <param name="off">His place as the hero sees it.</param>
    protected abstract float FindTurn(NPCBehaviourController runner, Vector3 off);
}

/// <summary>Runs round to where the hero looks: whoever waits for his turn there can be seen.</summary>
internal sealed class ComeIntoViewAction : RunRoundHero
{
    /// <summary>Degrees beside the middle of the view at which he wants to be.</summary>
    private const float Aside = 22;

    [Inject] private ICameraManager cameraManager = null!;

    protected override float FindTurn(NPCBehaviourController runner, Vector3 off)
    {
        float angle = Vectors.SignedAngle(cameraManager.GetLookDirection().Flat(), off, Vector3.UnitY);
        return MathF.CopySign(Aside, angle) - angle;
    }
}

/// <summary>Runs round to the side on which the hero has none of the squad.</summary>
internal sealed class CrossOverAction : RunRoundHero
{
    [Inject] private FiringPlaces firingPlaces = null!;

    protected override float FindTurn(NPCBehaviourController runner, Vector3 off)
    {
        float angle = Vectors.SignedAngle(firingPlaces.FindFront(runner.ID), off, Vector3.UnitY);
        return MathF.CopySign(180, angle) - angle;
    }
}

/// <summary>Moves to the nearest of some positions around the hero.</summary>
internal sealed class FollowPlayerWithOffsetAction : NPCAction
{
    private const float StopDistanceToPlayerTransformer = 2.25f;

    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Offsets of the target point in the hero's local space.</summary>
    public Vector3[] TargetOffsets { get; init; } = [];

    public override void DoAction(NPCBehaviourController runner)
    {
        if (TargetOffsets.Length == 0) throw new InvalidOperationException("FollowPlayerWithOffsetAction has no offsets");
        var hero = playerManager.GetPlayerTransform();
        var nearest = hero.ToWorld(TargetOffsets[0]);
        foreach (var offset in TargetOffsets)
            if (Vector3.Distance(hero.ToWorld(offset), runner.Position) < Vector3.Distance(nearest, runner.Position)) nearest = hero.ToWorld(offset);
        runner.Controller.ForwardInputWithoutAim = 1;
        runner.Controller.SetMovementPoint(nearest, playerManager.IsPlayerTransformer() ? StopDistanceToPlayerTransformer : -1);
    }
}

/// <summary>Directions, of which the first four are relative to the body.</summary>
internal enum Direction { Back = 0, Forward = 1, Right = 2, Left = 3, Random = 4, ToWorldCenter = 5, ToPlayer = 6, OffPlayer = 7 }

/// <summary>Runs in one direction, which is updated every second. Whoever aims meanwhile steps sideways or back.</summary>
internal sealed class RunAwayAction : NPCAction
{
    private const float TimeToRewritePoint = 1, MinDistanceForNewWaypoint = 5;

    public float MoveInput { get; init; } = 1;
    public Direction Direction { get; init; }

    /// <summary>Metres to the point that he heads for.</summary>
    public float RunPointDistance { get; init; } = 100;

    public override void DoAction(NPCBehaviourController runner)
    {
        var body = runner.Controller;
        body.ForwardInputWithoutAim = MoveInput;
        if (runner.CacheVector is not { } point || runner.Now - runner.TimeVectorCached > TimeToRewritePoint)
            body.SetMovementPoint(runner.CacheVector = FindPoint(runner));
        else if (body.EndOfPathReached() || Vector3.Distance(runner.Position, point) < MinDistanceForNewWaypoint) runner.CacheVector = null;
        else body.SetMovementPoint(point);
    }

    /// <summary>Finds a point that he can reach: not in a house, before whose wall he would stay. Whoever flees turns along it.</summary>
    private Vector3 FindPoint(NPCBehaviourController runner)
    {
        var end = runner.Position + runner.FreePartOf(runner.Position, Heading(runner).Flat().Unit() * RunPointDistance, out var aside);
        float left = RunPointDistance - Vector3.Distance(runner.Position, end);
        return Direction < Direction.Random || aside == Vector3.Zero ? end : end + runner.FreePartOf(end, aside * left, out _);
    }

    private Vector3 Heading(NPCBehaviourController runner) => Direction switch
    {
        Direction.Random => VelmorUtils.RandomPointOnCircleEdge(1, runner.World.Random),
        Direction.ToWorldCenter => -runner.Position,
        Direction.ToPlayer => runner.FindPosition(NPCTargetType.Player)!.Value - runner.Position,
        Direction.OffPlayer => runner.Position - runner.FindPosition(NPCTargetType.Player)!.Value,
        _ => Vector3.Transform(Direction switch
        {
            Direction.Forward => Vector3.UnitZ,
            Direction.Right => Vector3.UnitX,
            Direction.Left => -Vector3.UnitX,
            _ => -Vector3.UnitZ,
        }, runner.Controller.GetNPCRotation()),
    };
}

/// <summary>Strolls between random points of the running quest's zone; in a quest without one, about his own position.</summary>
internal sealed class WanderAroundAction : NPCAction
{
    /// <summary>Metres that he keeps from the zone's edge.</summary>
    private const float Margin = 0.5f;

    /// <summary>Metres that he goes where there is no zone.</summary>
    private const float FreeRadius = 3;

    [Inject] private IQuestNpcAdapter questNpcAdapter = null!;

    public float ForwardMoveInput { get; init; } = 0.5f;

    /// <summary>Seconds of one leg.</summary>
    public float TimeOut { get; init; } = 1;

    public override void DoAction(NPCBehaviourController runner)
    {
        double left = runner.EndWanderingTime - runner.Now;
        if (left > 0 && left <= TimeOut) return;
        var random = runner.World.Random;
        var (middle, radius) = questNpcAdapter.TryGetCurrentZone(out var zone) ? (zone.Position, zone.ZoneRadius - Margin) : (runner.Position, FreeRadius);
        var offset = VelmorUtils.RandomPointOnCircleEdge(random.Range(0, radius), random);
        runner.Controller.ForwardInputWithoutAim = ForwardMoveInput;
        runner.Controller.SetMovementPoint(runner.CacheVector = (middle + offset).WithY(runner.Position.Y));
        runner.EndWanderingTime = runner.Now + TimeOut;
    }
}

/// <summary>
/// Runs to where the police last saw the hero, and looks round the corners next to it. One of them goes on round the corner behind which he has gone.
/// </summary>
internal sealed class SearchAction : NPCAction
{
    /// <summary>Metres from that place within which he is there, and beyond which he hurries to it.</summary>
    private const float There = 4, Far = 7;

    /// <summary>Seconds of one leg, and the pace at which he looks about.</summary>
    private const float LegSeconds = 3, Stroll = 0.6f;

    /// <summary>Metres of the longest leg there.</summary>
    private const float LongestLeg = 14;

    /// <summary>Directions in which he looks before he takes the one that leads farthest, and how often he calls out then.</summary>
    private const int Looks = 3;
    private const float CallChance = 0.35f;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private NPCRegistry registry = null!;
    [Inject] private NPCHitEffects voices = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        var middle = policeManager.FindTrail(runner.ID) ?? policeManager.SearchCriminalPosition();
        runner.Controller.ForwardInputWithoutAim = Vector3.Distance(runner.Position, middle) > Far ? 1 : Stroll;
        if (runner.CacheVector != null && runner.Now - runner.TimeVectorCached < LegSeconds) return;
        bool isThere = runner.Controller.HasNoWay || Vector3.Distance(runner.Position, middle) < There;
        runner.Controller.SetMovementPoint(runner.CacheVector = isThere ? LookAbout(runner) : middle);
    }

    private Vector3 LookAbout(NPCBehaviourController runner)
    {
        var random = runner.World.Random;
        var farthest = Vector3.Zero;
        for (int i = 0; i < Looks; i++)
        {
            var way = runner.FreePartOf(runner.Position, VelmorUtils.RandomPointOnCircleEdge(LongestLeg, random), out _);
            if (way.Length() > farthest.Length()) farthest = way;
        }
        if (random.Chance(CallChance) && registry.Find(runner.ID) is { } npc) voices.Say(npc, npc.Info.VocalizeTaunt);
        return runner.Position + farthest;
    }
}

internal sealed class ClearCacheVectorAction : NPCAction
{
    public override void DoAction(NPCBehaviourController runner) => runner.CacheVector = null;
}

/// <summary>Pulls him to a position, or releases him.</summary>
internal sealed class SetNPCPositionAction : NPCAction
{
    public NPCTargetType NewPositionObject { get; init; } = NPCTargetType.MovePoint;

    public override void DoAction(NPCBehaviourController runner) => runner.Controller.CurrentPositionPoint = runner.FindPosition(NewPositionObject);
}

/// <summary>Pulls him to a position and turns him to a target. Without settings it ends both.</summary>
internal sealed class SetPositionAndLookAtPointAction : NPCAction
{
    public NPCTargetType SetPositionTarget { get; init; }
    public NPCTargetType LookObject { get; init; }

    public override void DoAction(NPCBehaviourController runner)
        => (runner.Controller.CurrentPositionPoint, runner.Controller.CurrentLookPoint)
            = (runner.FindPosition(SetPositionTarget), runner.FindPosition(LookObject));
}

/// <summary>Dodges aside.</summary>
internal sealed class RolloutAction : NPCAction
{
    public override void DoAction(NPCBehaviourController runner) => runner.Controller.JumpAside();
}

/// <summary>Starts or ends the sprint of a flyer.</summary>
internal sealed class SprintChase : NPCAction
{
    public bool StartSprint { get; init; }

    public override void DoAction(NPCBehaviourController runner) => runner.Controller.SprintInputWithoutAim = StartSprint;
}

/// <summary>Steps to the right while the crosshair is on him.</summary>
internal sealed class StrafeIfOnPlayerAttackLineAction : NPCAction
{
    private const float RayLength = 40;

    [Inject] private ICameraManager cameraManager = null!;

    public override void DoAction(NPCBehaviourController runner)
        => runner.Controller.SetSideInput(
            cameraManager.GetCameraFocus(RayLength).HitId == runner.ID ? StrafeDirection.Right : StrafeDirection.None);
}
