using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Fractions;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Behaviour;

internal sealed class HaveTargetDecision : NPCDecision
{
    public bool IsInverse { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => runner.IsHaveTarget() != IsInverse;
}

/// <summary>Whether his best target is the hero, or he has none.</summary>
internal sealed class IsTargetPlayerDecision : NPCDecision
{
    public bool IsNot { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => runner.Find(NPCTargetType.BestTarget).Fraction == FractionType.Player != IsNot;
}

/// <summary>Whether the hero has struck him, or pulled him out of his car.</summary>
internal sealed class IsWrongedByPlayer : NPCDecision
{
    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(NPCBehaviourController runner)
        => runner.Controller.Status.IsWasAttackedByID(playerManager.GetPlayerID(), out _);
}

/// <summary>Whether the hero is on ground that belongs to this guard's side.</summary>
internal sealed class IsPlayerOnOwnGround : NPCDecision
{
    [Inject] private IDangerAreaManager dangerAreaManager = null!;

    public override bool GetDecision(NPCBehaviourController runner)
        => dangerAreaManager.GetActiveDangerAreaFraction() == runner.Controller.Status.NPCInfo.Fraction;
}

/// <summary>
/// Whether he guards a place, and the hero, whom he would fight, has given his side no reason: he has hurt none of them, and gangsters only see him pass at a
/// distance without a shot. For soldiers he is no enemy, is not wanted and keeps off their ground; a shot that went elsewhere is no reason. Others need none.
/// </summary>
internal sealed class HoldsBack : NPCDecision
{
    [Inject] private NPCRegistry registry = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IDangerAreaManager dangerAreaManager = null!;
    [Inject] private IFractionManager fractionManager = null!;

    /// <summary>Metres within which the hero has come too close to a gangster.</summary>
    public float Nearest { get; init; } = 3;

    public override bool GetDecision(NPCBehaviourController runner)
    {
        if (runner.Controller.Status is not { IsGuard: true, IsActor: var isActor, NPCInfo.Fraction: var side }
            || runner.Find(NPCTargetType.BestTarget).Fraction != FractionType.Player || registry.HasHurt(playerManager.GetPlayerID(), side)) return false;
        return side switch
        {
            FractionType.Gangster => !isActor && !playerWeaponManager.IsOnGuard
                && Vector3.Distance(playerManager.GetPlayerPosition(), runner.Position) > Nearest,
            FractionType.Army => policeManager.CurrentCriminalStars() == 0 && dangerAreaManager.GetActiveDangerAreaFraction() != side
                && fractionManager.GetRelation(side, FractionType.Player) != Relation.Hostile,
            _ => false,
        };
    }
}

/// <summary>Whether a target is within a distance, or beyond it. Without a target the distance is 0.</summary>
internal sealed class RangeToTargetDecision : NPCDecision
{
    public enum RangeWeaponDistanceType { None = -1, Min = 0, Middle = 1, Max = 2, Reach = 3 }

    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;
    public float TargetRange { get; init; }

    /// <summary>Takes the distance from his gun instead: between which he likes to use it, or how far it carries.</summary>
    public RangeWeaponDistanceType CheckRangeWeaponDistanceType { get; init; } = RangeWeaponDistanceType.None;

    public bool IsGreater { get; init; }
    public bool ExcludeYCoord { get; init; }
    public bool CheckOnlyYCoord { get; init; }

    public override bool GetDecision(NPCBehaviourController runner)
    {
        var (close, far) = (runner.Arms.CloseRangeWeaponDistance, runner.Arms.FarRangeWeaponDistance);
        float range = CheckRangeWeaponDistanceType switch
        {
            RangeWeaponDistanceType.Min => close,
            RangeWeaponDistanceType.Middle => (close + far) / 2,
            RangeWeaponDistanceType.Max => far,
            RangeWeaponDistanceType.Reach => MathF.Max(far, runner.Arms.Reach),
            _ => TargetRange,
        };
        var way = runner.FindPosition(TargetType) - runner.Position ?? Vector3.Zero;
        if (CheckOnlyYCoord) way = Vector3.UnitY * way.Y;
        if (ExcludeYCoord) way = way.Flat();
        return way.LengthSquared() > range * range == IsGreater;
    }
}

/// <summary>Whether somebody fights near him, whoever it is against, or the hero strikes there.</summary>
internal sealed class IsFightNearDecision : NPCDecision
{
    [Inject] private NPCRegistry registry = null!;
    [Inject] private FightTurns fightTurns = null!;

    /// <summary>Metres within which a fight is near.</summary>
    public float Within { get; init; } = 15;

    public override bool GetDecision(NPCBehaviourController runner)
    {
        if (fightTurns.HasHeroStruck && Vector3.Distance(runner.FindPosition(NPCTargetType.Player)!.Value, runner.Position) < Within) return true;
        foreach (var npc in registry)
            if (npc.IsFighting && Vector3.Distance(npc.GetInstancePosition(), runner.Position) < Within) return true;
        return false;
    }
}

/// <summary>Whether he is between the hero and somebody who fights, so that he would catch the shots.</summary>
internal sealed class IsInLineOfFireDecision : NPCDecision
{
    /// <summary>Metres from the hero within which somebody is shot at, and half the width of the way that he leaves free.</summary>
    private const float Range = 35, HalfWidth = 1.1f;

    [Inject] private NPCRegistry registry = null!;

    public override bool GetDecision(NPCBehaviourController runner)
    {
        var hero = runner.FindPosition(NPCTargetType.Player)!.Value;
        foreach (var npc in registry)
            if (npc.Id != runner.ID && npc.IsFighting && npc.GetInstancePosition() is var place && Vector3.Distance(place, hero) < Range
                && VelmorUtils.DistancePointLine(runner.Position, hero, place) < HalfWidth) return true;
        return false;
    }
}

/// <summary>Whether he has a clear line of fire to a target.</summary>
internal sealed class TargetInVisionDecision : NPCDecision
{
    public NPCTargetType TargetType { get; init; } = NPCTargetType.ShootTarget;
    public bool IsReverse { get; init; }

    public override bool GetDecision(NPCBehaviourController runner)
    {
        if (TargetType == NPCTargetType.ShootTarget) return runner.Arms.IsShootTargetInVision() != IsReverse;
        var target = runner.Find(TargetType);
        return runner.Arms.IsTargetInVision(target.Transform, target.ShootOffset) != IsReverse;
    }
}

/// <summary>Whether he sees his target; if so, he fires at once.</summary>
internal sealed class VisionCheckAndShootDecision : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner)
    {
        if (!runner.Arms.IsShootTargetInVision()) return false;
        runner.Arms.ShootInTarget();
        return true;
    }
}

/// <summary>Whether his target is within a distance of the hero, or beyond it. False without a target.</summary>
internal sealed class DistanceBetweenShootTargetAndPlayerDecision : NPCDecision
{
    public float CheckDistance { get; init; }
    public bool CheckDistanceMoreThanDistance { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => runner.Arms.ShootTarget is { } target
        && Vector3.Distance(target.Position, runner.FindPosition(NPCTargetType.Player)!.Value) > CheckDistance == CheckDistanceMoreThanDistance;
}

/// <summary>Whether the hero is in his line of fire, or he in that of a hero who has a gun up.</summary>
internal sealed class PlayerOnAttackLineDecision : NPCDecision
{
    [Inject] private ICameraManager cameraManager = null!;

    public float AllowableDistance { get; init; } = 1;

    public override bool GetDecision(NPCBehaviourController runner)
    {
        if (runner.Arms.ShootTarget is not { } target) return false;
        var hero = runner.FindPosition(NPCTargetType.Player)!.Value;
        return VelmorUtils.DistancePointLine(hero, runner.Position, target.Position) < AllowableDistance
            || (cameraManager.IsOverGun && VelmorUtils.DistancePointLine(runner.Position, hero, target.Position) < AllowableDistance);
    }
}

/// <summary>
/// Whether nobody fires at his target, or fewer than so many, so that he does while his mates run to their places or duck. At a hero who only stands there
/// all fire.
/// </summary>
internal sealed class OpensFireDecision : NPCDecision
{
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private Marksmanship marksmanship = null!;

    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;
    public int Most { get; init; } = 1;

    public override bool GetDecision(NPCBehaviourController runner)
        => (Most > 1 && marksmanship.IsStill) || fightTurns.HasRoomToFire(runner.Find(TargetType).ID, Most);
}

/// <summary>Whether a friend stands in his line of fire.</summary>
internal sealed class FriendOnAttackLineDecision : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner) => runner.Arms.HasFriendInLine();
}
