using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Boss.Behaviour;

/// <summary>Whether he has at least, or at most, this fraction of his health.</summary>
internal sealed class HealthDecision : BossDecision
{
    public float HealthPercent { get; init; }
    public bool IsGreater { get; init; }

    public override bool GetDecision(BossBehaviourController runner)
    {
        var status = runner.Controller.Status;
        float share = status.CurrentHP / status.BossInfo.MaxHealth;
        return IsGreater ? share >= HealthPercent : share <= HealthPercent;
    }
}

/// <summary>Whether the last hit was a heavy one, and recent.</summary>
internal sealed class DeltaHealthDecision : BossDecision
{
    public float DeltaHealthInPercent { get; init; }
    public float DamageTimeDelta { get; init; }

    public override bool GetDecision(BossBehaviourController runner)
    {
        var status = runner.Controller.Status;
        return status.LastDamage / status.BossInfo.MaxHealth > DeltaHealthInPercent / 100 && runner.Now - status.LastDamageTime < DamageTimeDelta;
    }
}

/// <summary>Whether a kick takes his balance.</summary>
internal sealed class IsKickedDecision : BossDecision
{
    public override bool GetDecision(BossBehaviourController runner) => runner.Controller.LosesFooting;
}

internal sealed class RangeToPlayerDecision : BossDecision
{
    [Inject] private IPlayerManager playerManager = null!;

    public float TargetRange { get; init; }
    public bool IsGreater { get; init; }

    public override bool GetDecision(BossBehaviourController runner)
    {
        float distance = Vector3.Distance(playerManager.GetPlayerPosition(), runner.Controller.Position);
        return IsGreater ? distance >= TargetRange : distance <= TargetRange;
    }
}

/// <summary>Whether nothing solid stands between his chest and the hero's.</summary>
internal sealed class SeesPlayerDecision : BossDecision
{
    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(BossBehaviourController runner)
    {
        var (world, chest) = (runner.Controller.Presenter.World, runner.Controller.Presenter.GetBoneTransform(HumanBone.Chest).Position);
        return !world.Physics.IsBlocked(chest, playerManager.GetPlayerPosition() + playerManager.GetNPCTargetOffset(), new(MissionLayers.Cover(world.Layers)));
    }
}

internal sealed class IsActionFinishedDecision : BossDecision
{
    public override bool GetDecision(BossBehaviourController runner) => !runner.Controller.IsOnActionOrAttack();
}

/// <summary>Whether his last blow has met the hero.</summary>
internal sealed class HasStruckDecision : BossDecision
{
    public override bool GetDecision(BossBehaviourController runner) => runner.Controller.HasStruck;
}

/// <summary>Whether he stands at the target position of his movement, or has no way there.</summary>
internal sealed class HasArrivedDecision : BossDecision
{
    public override bool GetDecision(BossBehaviourController runner) => runner.Controller.HasArrived;
}

/// <summary>Whether so many seconds have passed since the timer was set.</summary>
internal sealed class IsTimeOutDecision : BossDecision
{
    public int TimerIndex { get; init; }
    public float Timer { get; init; }

    public override bool GetDecision(BossBehaviourController runner) => runner.Now - runner.Controller.GetTime(TimerIndex) > Timer;
}

/// <summary>True with a probability, drawn anew each time.</summary>
internal sealed class RandomDecision : BossDecision
{
    public float Chance { get; init; }

    public override bool GetDecision(BossBehaviourController runner) => runner.Controller.Presenter.World.Random.Chance(Chance);
}

internal sealed class PlayerInRagdollDecision : BossDecision
{
    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(BossBehaviourController runner) => playerManager.isPlayerRagDoll();
}

/// <summary>Whether somebody stands between him and the hero, whom a rocket would meet first.</summary>
internal sealed class PersonInWayDecision : BossDecision
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private NPCRegistry registry = null!;

    /// <summary>Metres from the line of fire within which he is in the way.</summary>
    public float Width { get; init; } = 1.5f;

    public override bool GetDecision(BossBehaviourController runner)
    {
        var (from, to) = (runner.Controller.Position, playerManager.GetPlayerPosition());
        foreach (var person in registry)
            if (VelmorUtils.DistancePointLine(person.GetInstancePosition(), from, to) < Width) return true;
        return false;
    }
}

/// <summary>For the Snooze Cabinet: whether it still has an earlier body than this one. Others have never changed theirs.</summary>
internal sealed class LastChangedModelDecision : BossDecision
{
    public int LastChangedModelLessThen { get; init; }

    public override bool GetDecision(BossBehaviourController runner)
        => ((runner.Controller as CoffinBossController)?.LastChangedModel ?? -1) < LastChangedModelLessThen;
}

/// <summary>For the Snooze Cabinet: whether so many of those whom it summoned still exist. Others have summoned nobody.</summary>
internal sealed class LimitOfZombiesIsReachedDecision : BossDecision
{
    public int MaxZombieNumber { get; init; }

    public override bool GetDecision(BossBehaviourController runner)
        => runner.Controller is CoffinBossController cabinet && cabinet.SpawnedZombieIDs.Count >= MaxZombieNumber;
}
