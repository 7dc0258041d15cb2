using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Boss.Behaviour;

internal sealed class AttackPlayerAction : BossAction
{
    [Inject] private IPlayerManager playerManager = null!;

    public int WeaponIndex { get; init; }

    public override void DoAction(BossBehaviourController runner)
        => runner.Controller.StartUseWeapon(playerManager.GetPlayerTransform(), playerManager.GetNPCTargetOffset(), WeaponIndex, playerManager.GetPlayerID());
}

internal sealed class SpecialMoveAction : BossAction
{
    [Inject] private IPlayerManager playerManager = null!;

    public int SpecialMoveIndex { get; init; }

    public override void DoAction(BossBehaviourController runner) => runner.Controller.StartSpecialMove(playerManager.GetPlayerTransform(), SpecialMoveIndex);
}

/// <summary>Breaks off an attack.</summary>
internal sealed class BreakOffAction : BossAction
{
    public override void DoAction(BossBehaviourController runner) => runner.Controller.StandDown();
}

/// <summary>Takes a weapon in hand; -1 empties it.</summary>
internal sealed class TakeWeaponInHandAction : BossAction
{
    public int WeaponIndex { get; init; }

    public override void DoAction(BossBehaviourController runner) => runner.Controller.PlaceWeaponModelInHand(WeaponIndex);
}

internal sealed class SetMovementPointToPlayerAction : BossAction
{
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Metres before the hero at which he stops.</summary>
    public float KeepsOff { get; init; }

    public override void DoAction(BossBehaviourController runner)
    {
        var (boss, hero) = (runner.Controller, playerManager.GetPlayerPosition());
        boss.MovementPoint = KeepsOff > 0 && Vector3.Distance(boss.Position, hero) < KeepsOff ? boss.Position : hero;
    }
}

/// <summary>Sets a target position so many metres behind the hero.</summary>
internal sealed class SetMovementPointBehindPlayerAction : BossAction
{
    [Inject] private IPlayerManager playerManager = null!;

    public float DistanceBehindPlayer { get; init; }

    public override void DoAction(BossBehaviourController runner)
    {
        var hero = playerManager.GetPlayerPosition();
        runner.Controller.MovementPoint = hero + (hero - runner.Controller.Position).Flat().Unit() * DistanceBehindPlayer;
    }
}

/// <summary>
/// Sets a target position round the side of the hero, where something hides him if there is such a place, and never past the hero. Without a free one he
/// stays where he is.
/// </summary>
internal sealed class SetMovementPointAsideAction : BossAction
{
    /// <summary>Metres that he keeps from the hero on his way, and that a cover may stand from him.</summary>
    private const float Berth = 5, CoverDistance = 2.5f;

    /// <summary>Heights in metres of what he can't walk over, and of what hides him.</summary>
    private const float Knee = 0.5f, Chest = 1.25f;

    /// <summary>Metres of way that a cover is worth.</summary>
    private const float CoverWorth = 12;

    /// <summary>Degrees round the hero, and shares of the distance, at which he looks.</summary>
    private static readonly float[] Angles = [35, -35, 50, -50, 65, -65, 80, -80], Shares = [1, 1.3f, 0.8f];

    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Metres from the hero at which he would like to stand.</summary>
    public float Distance { get; init; } = 13;

    public override void DoAction(BossBehaviourController runner)
    {
        if (!runner.IsFirstTick) return;
        var boss = runner.Controller;
        var (hero, from) = (playerManager.GetPlayerPosition(), boss.Position);
        var off = (from - hero).Flat().Unit();
        var (best, least) = (from, float.PositiveInfinity);
        foreach (float share in Shares)
            foreach (float angle in Angles)
            {
                var place = (hero + Vector3.Transform(off, Rotations.Yaw(angle)) * (Distance * share)).WithY(from.Y);
                float cost = Vector3.Distance(from, place) - (IsHidden(boss, place, hero) ? CoverWorth : 0) + boss.Presenter.World.Random.Range(0f, 3);
                if (cost < least && IsFree(boss, from, place, hero)) (best, least) = (place, cost);
            }
        boss.MovementPoint = best;
    }

    private static bool IsFree(BaseBossController boss, Vector3 from, Vector3 place, Vector3 hero)
    {
        var (physics, ground) = (boss.Presenter.World.Physics, MissionLayers.Ground(boss.Presenter.World.Layers));
        float berth = MathF.Min(Berth, Vector3.Distance(from, hero) - 0.5f);
        return VelmorUtils.DistancePointLine(hero, from, place) > berth
            && !physics.IsBlocked(from + Vector3.UnitY * Knee, place + Vector3.UnitY * Knee, new(ground, Except: boss.Presenter.Object))
            && physics.IsBlocked(place + Vector3.UnitY * Knee, place - Vector3.UnitY * Knee, new(ground));
    }

    private static bool IsHidden(BaseBossController boss, Vector3 place, Vector3 hero)
    {
        var (world, chest) = (boss.Presenter.World, place + Vector3.UnitY * Chest);
        return world.Physics.IsBlocked(chest, chest + (hero - place).Flat().Unit() * CoverDistance, new(MissionLayers.Cover(world.Layers)));
    }
}

/// <summary>Sets a target position behind something that hides him from the hero. Without one near he stays where he is.</summary>
internal sealed class SetMovementPointIntoCoverAction : BossAction
{
    /// <summary>Least metres from the hero, and metres to which he looks beyond himself.</summary>
    private const float Nearest = 6, Beyond = 10;

    /// <summary>Degrees between two looks round the hero, and their number to either side.</summary>
    private const float Angle = 6;
    private const int Looks = 13;

    /// <summary>Heights in metres of his belt, and of his head, which a car does not hide; and the metres of way that it is worth to hide it, too.</summary>
    private const float Belt = 1, Head = 1.75f, HeadWorth = 8;

    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Metres from the middle of it at which he is hidden.</summary>
    private const float StopDistance = 0.4f;

    /// <summary>Most metres that he runs for it.</summary>
    public float Longest { get; init; } = 15;

    public override void DoAction(BossBehaviourController runner)
    {
        if (!runner.IsFirstTick) return;
        var boss = runner.Controller;
        var (hero, from) = (playerManager.GetPlayerPosition(), boss.Position);
        var (physics, solids) = (boss.Presenter.World.Physics, new QueryFilter(MissionLayers.Cover(boss.Presenter.World.Layers), Except: boss.Presenter.Object));
        var off = (from - hero).Flat();
        float room = boss.Status.BossInfo.Radius + 0.3f;
        var (best, least) = (from, float.PositiveInfinity);
        for (int look = -Looks; look <= Looks; look++)
        {
            var way = Vector3.Transform(off.Unit(), Rotations.Yaw(look * Angle));
            // What a look back toward the hero meets first has its back to him. A second one begins nearer: something may stand behind it.
            foreach (float start in (ReadOnlySpan<float>)[off.Length() + Beyond, off.Length()])
            {
                if (start <= Nearest) continue;
                var back = physics.Ray((hero + way * start).WithY(from.Y + Belt), -way, start - Nearest, solids);
                if (!back.Found || Vector3.Dot(back.Normal, way) < 0.5f) continue;
                var place = (back.Point + way * room).WithY(from.Y);
                float cost = Vector3.Distance(from, place);
                if (cost > Longest || !IsHidden(place, Belt) || !IsFree(place)) continue;
                if (!IsHidden(place, Head)) cost += HeadWorth;
                if (cost < least) (best, least) = (place, cost);
            }
        }

        (boss.MovementPoint, boss.StopDistance) = (best, StopDistance);

        bool IsHidden(Vector3 place, float height) => physics.IsBlocked(hero + Vector3.UnitY * Head, place + Vector3.UnitY * height, solids);

        bool IsFree(Vector3 place) => VelmorUtils.DistancePointLine(hero, from, place) > Nearest / 2
            && !physics.Touches(Probe.Sphere(place + Vector3.UnitY * Belt, room - 0.1f), solids)
            && physics.IsBlocked(place + Vector3.UnitY * Belt, place - Vector3.UnitY * Belt, new(MissionLayers.Ground(boss.Presenter.World.Layers)));
    }
}

internal sealed class StartStopMovementAction : BossAction
{
    public bool Start { get; init; }

    public override void DoAction(BossBehaviourController runner) => runner.Controller.MovementIsAllowed = Start;
}

internal sealed class ChangeSpeedAction : BossAction
{
    public float Speed { get; init; }

    public override void DoAction(BossBehaviourController runner) => runner.Controller.ChangeSpeed(Speed);
}

/// <summary>Starts or stops turning toward the hero.</summary>
internal sealed class ContinueStopRotateAction : BossAction
{
    public bool IsToRotate { get; init; }

    public override void DoAction(BossBehaviourController runner) => runner.Controller.SetRotation(IsToRotate);
}

internal sealed class SetTimerAction : BossAction
{
    public int TimerIndex { get; init; }

    public override void DoAction(BossBehaviourController runner) => runner.Controller.SetTime(TimerIndex, bias: 0);
}

internal sealed class SetTimerWithRandomBiasAction : BossAction
{
    public int TimerIndex { get; init; }
    public float MaxBias { get; init; }

    public override void DoAction(BossBehaviourController runner)
        => runner.Controller.SetTime(TimerIndex, runner.Controller.Presenter.World.Random.Range(0, MaxBias));
}

internal sealed class LockTimerAction : BossAction
{
    public int TimerIndex { get; init; }
    public bool LockTimer { get; init; }

    public override void DoAction(BossBehaviourController runner) => runner.Controller.LockTimer(LockTimer, TimerIndex);
}

/// <summary>Raises dust before his feet.</summary>
internal sealed class SpawnEffectAction : BossAction
{
    private const string Dust = "Explosion/Dust";

    [Inject] private IVFXManager vfxManager = null!;

    private readonly SizedExplosionParameters dust = new();

    /// <summary>How far it spreads, in metres.</summary>
    public float Radius { get; init; } = 3;

    public override void DoAction(BossBehaviourController runner)
    {
        if (!runner.IsFirstTick) return;
        dust.Set(Dust);
        dust.Set(runner.Controller.Position + runner.Controller.Presenter.Transform.Forward, Radius);
        vfxManager.EmitEffect(dust);
    }
}

/// <summary>Summons people, once each time the state is entered.</summary>
internal abstract class CallAction : BossAction
{
    /// <summary>Metres ahead of him at which they appear.</summary>
    private const float Distance = 1;

    [Inject] private INPCManager npcManager = null!;

    public int Count { get; init; } = 1;

    protected INPCManager NpcManager => npcManager;

    public override void DoAction(BossBehaviourController runner)
    {
        if (!runner.IsFirstTick) return;
        var boss = runner.Controller;
        for (int i = 0; i < Count; i++)
        {
            var place = SummoningPlace.Near(boss.Presenter, boss.Position, boss.Presenter.Transform.Forward.Flat().Unit(), Distance);
            int id = npcManager.SpawnSmartNPC(Choose(runner).ToString(), NPCBehaviourType.ChaseAndAttackPlayer, place,
                Rotations.Look((place - boss.Position).Flat()));
            if (npcManager.IsNPCAllRight(id)) npcManager.SetMapIconForNPC(id, MapIconType.RedDot);
            boss.Called.Add(id);
            Keep(boss, id);
        }
    }

    protected abstract Key<NPCInfo> Choose(BossBehaviourController runner);

    protected abstract void Keep(BaseBossController boss, int id);
}

internal sealed class SpawnNPCAction : CallAction
{
    public Key<NPCInfo> NpcName { get; init; }

    protected override Key<NPCInfo> Choose(BossBehaviourController runner) => NpcName;

    protected override void Keep(BaseBossController boss, int id) => NpcManager.SetNPCRemovableInactiveSector(id, false);
}

/// <summary>Summons a random person, whom the Snooze Cabinet counts.</summary>
internal sealed class SpawnRandomNPCAction : CallAction
{
    public Key<NPCInfo>[] NpcNames { get; init; } = [];

    /// <summary>Their health, for those who fall to the first shot instead of taking all that is meant for the boss; 0 for that of their kind.</summary>
    public int Health { get; init; }

    protected override Key<NPCInfo> Choose(BossBehaviourController runner) => runner.Controller.Presenter.World.Random.Pick(NpcNames);

    protected override void Keep(BaseBossController boss, int id)
    {
        NpcManager.SetNPCRemovableInactiveSector(id, true);
        if (Health > 0) NpcManager.SetNPCCurrentHP(id, Health);
        (boss as CoffinBossController)?.AddZombie(id);
    }
}

/// <summary>Resets the Snooze Cabinet's count of beaten sleepwalkers.</summary>
internal sealed class RefreshZombiesAction : BossAction
{
    [Inject] private INPCManager npcManager = null!;

    public override void DoAction(BossBehaviourController runner) => (runner.Controller as CoffinBossController)?.RefreshZombiesIDs(npcManager);
}

/// <summary>Changes the Snooze Cabinet's body.</summary>
internal sealed class ChangeModelAction : BossAction
{
    public int ModelIndex { get; init; }

    public override void DoAction(BossBehaviourController runner)
    {
        if (runner.IsFirstTick) (runner.Controller as CoffinBossController)?.ChangeModel(ModelIndex);
    }
}
