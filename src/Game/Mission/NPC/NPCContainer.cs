using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.NPC.Behaviour;
using Halyard.Game.Mission.NPC.Control;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.NPC;

/// <summary>The manager's entry of one person: his state, his present presenter, his controllers, and the hits queued for the next step.</summary>
public sealed class NPCContainer(NPCStatus status, NPCController controller, NPCBehaviourController behaviourController, Resists? resists)
    : IInstancedID
{
    /// <summary>Largest cosine between a blow's direction and his own for a hit from the front.</summary>
    private const float ShieldDot = -0.4f;

    /// <summary>Share of a bullet's damage from which on what stops it is hard, and not cloth.</summary>
    private const float HardArmour = 0.2f;

    /// <summary>
    /// Blows that a boss takes in a row before he strikes through the next ones, the longest seconds between two of them, and those for which neither blows
    /// nor kicks stop him then.
    /// </summary>
    private const int LongestRow = 3;
    private const double RowSeconds = 1.5, SteadySeconds = 2.5;

    /// <summary>Metres over somebody who lies, and the height of a head as a part of a person's.</summary>
    private const float OverLying = 0.6f, HeadShare = 0.16f;

    /// <summary>Strength of the jolt by a blast that is only near.</summary>
    private const float BlastJolt = 1.6f;

    private readonly List<int> battlefieldMembers = new(5);
    private double lastBlastAt = double.NegativeInfinity;
    private (int Blows, double At) row;

    /// <summary>Asks the manager for another state.</summary>
    public event Action<NPCContainer, NPCState>? NeedChangeState;

    public int Id => status.NPCID;
    public NPCStatus Status => status;
    public NPCInfo Info => status.NPCInfo;
    public NPCController Controller => controller;
    public NPCBehaviourController BehaviourController => behaviourController;

    /// <summary>The kind of his present body: none before he has one and after he was released.</summary>
    public NPCState CurrentState { get; internal set; }

    public INPCPresenter Presenter { get; internal set; } = null!;

    /// <summary>His presenter while he lies or hangs.</summary>
    public RagdollNPCPresenter? Ragdoll => Presenter as RagdollNPCPresenter;

    public NPCRagdollController? RagdollController { get; internal set; }
    public AerostatController? AerostatController { get; internal set; }

    /// <summary>From when until when blows and kicks neither throw nor keep him down.</summary>
    internal (double From, double Until) Steady { get; set; } = (double.PositiveInfinity, double.NegativeInfinity);

    /// <summary>Whether he is removed when the hero leaves his part of the city.</summary>
    public bool RemovableInactiveSector { get; set; } = true;

    /// <summary>Whether the ground below him is gone, since the hero is too far away. He sleeps until it comes back.</summary>
    public bool IsWithoutGround { get; internal set; }

    /// <summary>Whether he runs or cowers for fear.</summary>
    public bool IsPanicking => CurrentState == NPCState.Smart && !status.IsDead
        && Presenter.GetAnimator().GetFlag(HumanoidAnimationsContainer.PanicStateHash);

    /// <summary>Whether bullets strike sparks from what he wears, so that one sees why he takes more of them.</summary>
    public bool WearsPlates => resists?.GetResistValue(DamageType.Bullet) > HardArmour;

    /// <summary>When he cried out in his present panic, if he has.</summary>
    internal double? CriedOutAt { get; set; }

    public MapIconType IconType { get; set; } = status.NPCInfo.PreferredIconType;

    internal Queue<HitParams> HitsOrders { get; } = new(4);
    internal Queue<HitParams> HitsMeleeOrders { get; } = new(4);

    /// <summary>The rim light that he has as an attacker of the hero.</summary>
    internal (Vector3 Colour, float Strength) EdgeLight { get; set; }

    /// <summary>The stars over his head.</summary>
    internal ParentedVFXParameters Unconscious { get; } = new();

    internal ParentedVFXParameters Flames { get; } = new();
    internal ParentedVFXParameters Frost { get; } = new();

    /// <summary>Sparks of a damaged robot.</summary>
    internal ParentedVFXParameters Sparks { get; } = new();

    /// <summary>Target that he has chosen to attack, and until when that holds.</summary>
    internal (NPCTarget Target, double Until) LastFoundTarget { get; set; }

    public int GetInstanceID() => Id;

    public Vector3 GetInstancePosition() => CurrentState == NPCState.None ? new(float.PositiveInfinity) : GetTargetTransform().Position;

    /// <summary>Transform of his feet, or of his spine while he lies.</summary>
    public Transform GetTargetTransform() => Ragdoll != null ? Presenter.GetBoneTransform(HumanBone.Spine) : Presenter.GetTransform();

    /// <summary>The top of his head, wherever he bends it.</summary>
    public Vector3 GetCrown()
    {
        if (CurrentState != NPCState.Smart) return GetTargetTransform().ShownPosition + Vector3.UnitY * OverLying;
        var model = Presenter.ModelHelperInstance;
        float height = model.MainCollider.Height;
        return model.GetBoneTransform(HumanBone.Head) is { } head ? head.ShownPosition + Vector3.UnitY * (height * HeadShare)
            : GetTargetTransform().ShownPosition + Vector3.UnitY * height;
    }

    /// <summary>Queues a shot, or any other hit that is no blow.</summary>
    public void Hit(HitParams hit)
    {
        if (!IsForHim(hit)) return;
        controller.StartBlockProcess();
        HitsOrders.Enqueue(Resisted(hit));
    }

    public void HitMelee(HitParams hit)
    {
        if (!IsForHim(hit)) return;
        if (controller.Arms.IsBehindShield && Vector3.Dot(hit.HitDir.Unit(), Presenter.GetTransform().Forward) < ShieldDot)
            (hit.Damage, hit.EquilibriumDamage) = (0, 0);
        HitsMeleeOrders.Enqueue(Resisted(hit));
    }

    /// <summary>Queues a hit that shatters him if he is frozen hard, and returns whether he is.</summary>
    public bool TryShatter(int attackerId, HitCondition conditions = HitCondition.None)
    {
        if (!status.IsBrittle || status.IsDead) return false;
        var hit = new HitParams
        {
            OwnerId = Id, OtherId = attackerId, Damage = status.MaxHP, DamageType = DamageType.Ice, HitPos = GetInstancePosition(),
            HitDir = Vector3.UnitY,
        };
        hit.ChangeOptionalCondition(conditions, true);
        Hit(hit);
        return true;
    }

    /// <summary>Whether he fights anybody, and is no companion of the hero's.</summary>
    public bool IsFighting => !status.IsDead && !status.IsTeammate() && controller.CurrentMapIcon != MapIconType.None && Info.UsedWeapons.Length > 0;

    /// <summary>Whether he is hostile to somebody: he fights, and that one is his enemy or named by his behaviour graph.</summary>
    public bool IsAfter(int id) => IsFighting && (LastFoundTarget.Target.Transform == null || LastFoundTarget.Target.ID == id);

    public void SetNextState(NPCState state) => NeedChangeState?.Invoke(this, state);

    /// <summary>Whether blows and kicks only hurt and jolt him: he has lain for long enough, or has just got up.</summary>
    public bool IsSteady(double now) => !status.IsDead && now > Steady.From && now < Steady.Until;

    /// <summary>Counts a blow that a boss has taken standing. Whoever only goes on striking runs into his answer.</summary>
    internal void CountBlow(double now)
    {
        row = (now - row.At < RowSeconds ? row.Blows + 1 : 1, now);
        if (row.Blows >= LongestRow) StrikeThrough(now);
    }

    /// <summary>Lets him strike back at once, whatever he is struck with meanwhile: one has to step out of the way.</summary>
    internal void StrikeThrough(double now)
    {
        row = default;
        controller.StrikeBack();
        Steady = (double.NegativeInfinity, now + SteadySeconds);
    }

    /// <summary>Extends the ragdoll state; whoever is getting up falls back.</summary>
    public void KeepDown() => RagdollController?.SetStandUpState(false);

    public void AddBattlefieldMember(int id)
    {
        if (!battlefieldMembers.Contains(id)) battlefieldMembers.Add(id);
    }

    /// <summary>Makes him flinch once from a blast that is too far away to knock him down.</summary>
    public void FeelBlast(Vector3 centre, float reach, double at)
    {
        if (at <= lastBlastAt || CurrentState != NPCState.Smart || status.IsDead || Vector3.Distance(centre, GetInstancePosition()) > reach) return;
        lastBlastAt = at;
        Presenter.ModelHelperInstance.Pose.Jolt(centre, GetInstancePosition() - centre, BlastJolt);
    }

    public bool IsIDWasInBattlefield(int id) => battlefieldMembers.Contains(id);

    /// <summary>Forgets his personal enemies; those of his faction remain.</summary>
    public void ForgetEnemies()
    {
        battlefieldMembers.Clear();
        status.ForgetAttackers();
        LastFoundTarget = default;
    }

    private bool IsForHim(in HitParams hit) => hit.OwnerId == Id && hit.OtherId != Id;

    private HitParams Resisted(HitParams hit) => hit with { Damage = resists?.CalculateDamageByResistance(hit.DamageType, hit.Damage) ?? hit.Damage };
}
