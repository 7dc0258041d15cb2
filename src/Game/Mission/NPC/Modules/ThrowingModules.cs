using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.NPC.Modules;

public sealed class SmartNpcKickableManager : KnockingNpcModule, IKickableManager
{
    /// <summary>Metres round somebody who flies off within which he knocks over the hero's other enemies, and the seconds for which he does so.</summary>
    private const float SweepRadius = 0.9f;
    private const double SweepSeconds = 0.8;

    /// <summary>Share of a kick's harm and force that passes on to them.</summary>
    private const float SweptShare = 0.5f;

    /// <summary>Times as much a kick hurts somebody who draws back for his own blow, or has struck the air: it pays to wait for that.</summary>
    private const float OpenShare = 2;

    /// <summary>Share of a kick's force that moves somebody who lies already: he slides instead of falling.</summary>
    private const float LyingShare = 0.35f;

    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private NPCHitEffects effects = null!;
    [Inject] private FightTurns turns = null!;

    private readonly List<int> near = [];

    /// <summary>Who flies off after the last kick.</summary>
    private (NPCContainer Person, Vector3 Way, float Damage, double Until)? flying;

    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir)
    {
        var (hero, target) = (PlayerManager.GetPlayerID(), Find(id));
        // The hit that kills him for falling takes its place and direction from the last one.
        if (target is { Info.KillNPCIfRagdolled: true }) target.Status.LastHit.SetHit(0, hero, Clock.Now, kickPos, kickDir, DamageType.Kick);
        bool stood = target is { Ragdoll: null }, isSteady = target?.IsSteady(Clock.Now) == true;
        float damage = parameters.Damage * (stood && turns.IsOpen(id) ? OpenShare : 1);
        if ((isSteady ? target : KnockDown(id)) is not { } npc || (isSteady && npc.TryShatter(hero))) return;
        npc.Hit(new() { OwnerId = id, OtherId = hero, Damage = damage, DamageType = DamageType.Kick, HitPos = kickPos, HitDir = kickDir });
        // The push comes from below, but one sees the foot on his chest.
        effects.ShowLastBlow(stood ? kickPos.WithY(HeightOfFoot()) : kickPos);
        if (isSteady) npc.Presenter.GetAnimator().HitStop(HumanoidFightController.HitStop);
        else if (npc.Ragdoll is { } ragdoll)
        {
            // Whoever runs away from the foot flies no further than one who stands.
            var way = kickDir.Unit();
            foreach (var limb in ragdoll.Bodies) limb.Velocity -= way * MathF.Max(0, Vector3.Dot(limb.Velocity, way));
            var force = kickDir * (parameters.GetForceByMass(ragdoll.Mass) * (stood ? 1 : LyingShare));
            ragdoll.Shove(force, kickPos);
            ragdoll.HitStop(HumanoidFightController.LastBlowStop);
            flying = (npc, force, parameters.Damage, Clock.Now + SweepSeconds);
        }

        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.KickNPC, 1);
    }

    private float HeightOfFoot()
    {
        var hero = PlayerManager.GetCurrentPlayerPresenter();
        hero.GetBodyPartPosRot(HumanBone.RightFoot, out var right, out _);
        hero.GetBodyPartPosRot(HumanBone.LeftFoot, out var left, out _);
        return MathF.Max(right.Y, left.Y);
    }

    protected override void OnStep()
    {
        if (flying is not var (person, way, damage, until)) return;
        if (Clock.Now > until || person.Ragdoll == null)
        {
            flying = null;
            return;
        }

        int hero = PlayerManager.GetPlayerID();
        GetIDsInSphereNonAlloc(person.GetInstancePosition(), SweepRadius, near);
        foreach (int id in near)
        {
            if (Find(id) is not { CurrentState: NPCState.Smart } other || !other.IsAfter(hero) || other.IsSteady(Clock.Now)) continue;
            if (KnockDown(id) is not { Ragdoll: { } ragdoll }) continue;
            var place = other.GetInstancePosition();
            other.Hit(new() { OwnerId = id, OtherId = hero, Damage = damage * SweptShare, DamageType = DamageType.Kick, HitPos = place, HitDir = way.Unit() });
            ragdoll.Shove(way * SweptShare, place);
        }
    }
}

public sealed class SmartNpcRopeDraggableManager : KnockingNpcModule, IRopeDraggableManager
{
    [Inject] private IPoliceManager policeManager = null!;

    public void Drag(int id, Vector3 atPosition, Vector3 velocity)
    {
        if (CarryOff(id) is not { Ragdoll: { } ragdoll } npc) return;
        npc.Status.StrikeByHero(Clock.Now, npc.IsFighting);
        npc.Status.AttackedByID(PlayerManager.GetPlayerID());
        foreach (var limb in ragdoll.Bodies) (limb.Velocity, limb.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        ragdoll.Shove(velocity * ragdoll.Mass, atPosition);
        if (npc.Info.Fraction is FractionType.Police or FractionType.Army)
            policeManager.PlayerCreateCriminal(Criminal.RopeDragNpc, id, PlayerManager.GetPlayerPosition());
    }
}

public sealed class SmartNpcTelekinesisReactable : KnockingNpcModule, ITelekinesisReactable
{
    private const float GrabOtherBonesMultiplier = 0.6f, GrabForceMultiplier = 400, GrabCriminalInterval = 0.5f;

    [Inject] private IPoliceManager policeManager = null!;

    private float criminalTimer;

    public void Push(int id, Vector3 velocity)
    {
        var limbs = Seize(id);
        for (int i = 0; i < limbs.Length; i++) limbs[i].Push(i == 0 ? velocity : velocity * GrabOtherBonesMultiplier, ForceMode.VelocityChange);
    }

    public bool Grab(int id, Vector3 velocity)
    {
        if (Seize(id) is not [var hips, ..]) return false;
        var way = velocity.Unit();
        // Hips that move away from where they are wanted are turned round.
        hips.Velocity *= Vector3.Dot(hips.Velocity.Unit(), way);
        if (way != Vector3.Zero) hips.Push(way * GrabForceMultiplier - World.Physics.Gravity, ForceMode.Acceleration);
        criminalTimer += Clock.Delta;
        if (criminalTimer >= GrabCriminalInterval) Report(id, hips.Transform.Position);
        return true;
    }

    public void GrabEnd(int id)
    {
        if (Find(id) is { } npc) Report(id, npc.GetInstancePosition());
    }

    public Transform? GetTransformForGrab(int id) => Find(id)?.Presenter.GetBoneTransform(HumanBone.Spine);

    /// <summary>Gets the limbs of somebody who can be held. He does not get up meanwhile, and his body does not disappear.</summary>
    private ReadOnlySpan<Body> Seize(int id)
    {
        if (CarryOff(id) is not { Ragdoll: { } ragdoll } npc) return [];
        npc.Status.CurrentEquilibriumPoints = 0;
        if (npc.Status.IsDead) npc.Status.NPCDieTime = Clock.Now;
        return ragdoll.Bodies;
    }

    private void Report(int id, Vector3 position)
    {
        criminalTimer = 0;
        policeManager.PlayerCreateCriminal(Criminal.TelekinesisNPC, id, position);
    }
}

public sealed class SmartNpcJumperReactableManager : SmartNpcModule, IJumperReactableManager
{
    public void ApplyJumperForce(int id, Vector3 force)
    {
        var npc = Find(id);
        if (npc is { CurrentState: NPCState.Smart }) npc.Controller.NPCStepOnJumper(force);
        if (npc is not { CurrentState: NPCState.Ragdoll, Ragdoll.Bodies: [var hips, ..] limbs }) return;
        foreach (var limb in limbs) limb.Velocity = force;
        hips.Twist(-hips.Transform.Up * NpcMaintainer.JumperRagdollTorque, ForceMode.VelocityChange);
    }
}
