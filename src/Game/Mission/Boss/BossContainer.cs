using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Boss.Behaviour;

namespace Halyard.Game.Mission.Boss;

/// <summary>All parts of one boss.</summary>
internal sealed class BossContainer(BossStatus status, BossPresenter presenter, BaseBossController controller, BossBehaviourController behaviour,
    Resists? resists) : IInstancedID, IShownFoe
{
    public int Id => status.BossID;
    public BossStatus Status => status;
    public BossInfo Info => status.BossInfo;
    public BossPresenter Presenter => presenter;
    public BaseBossController Controller => controller;
    public BossBehaviourController BehaviourController => behaviour;
    public Transform Place => presenter.Transform;

    /// <summary>Position of his chest, where others aim.</summary>
    public Vector3 Chest => presenter.GetBoneTransform(HumanBone.Chest).Position;

    /// <summary>The flames on him; they burn while they have a name.</summary>
    public ParentedVFXParameters Flames { get; } = new();

    /// <summary>Whether his guard is down, so that hits count for more.</summary>
    public bool IsOpen => !status.IsDead && controller.DamageTaken > 1;

    /// <summary>Whether blows are all but wasted on him until he lowers his guard.</summary>
    public bool IsGuarded => status.Fights && !IsOpen && controller.HasHardGuard;

    /// <summary>Whether the quest has heard of his end, and only his body is left.</summary>
    public bool IsReported { get; set; }

    string IShownFoe.Name => Info.GetName();
    Vector3 IShownFoe.Position => Place.Position;
    float IShownFoe.MaxHealth => Info.MaxHealth;
    float IShownFoe.ShownHealth => status.ShownHealth;

    public int GetInstanceID() => Id;

    public Vector3 GetInstancePosition() => Place.Position;

    public float Resisted(DamageType type, float damage) => resists?.CalculateDamageByResistance(type, damage) ?? damage;
}
