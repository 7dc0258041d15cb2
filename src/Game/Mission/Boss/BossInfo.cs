using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Things;

namespace Halyard.Game.Mission.Boss;

[Database("bosses", "Boss")]
public sealed class BossInfo : ContentInfo
{
    /// <summary>The behaviour graph in content/behaviour/bosses.</summary>
    public required string BehaviourGraph { get; init; }

    public required string ModelTemplate { get; init; }

    /// <summary>Bodies that he changes into, by index. The second one is shown when he is beaten, in place of a death animation.</summary>
    public string[] AdditionalModelTemplates { get; init; } = [];

    public required string AnimatorController { get; init; }
    [MinMaxRange(1, 100_000)]
    public float MaxHealth { get; init; } = 100;
    public Key<Resists> Resists { get; init; }

    /// <summary>His weapons. Behaviour graphs refer to them by index.</summary>
    public Key<BossWeaponSettings>[] UsedWeapons { get; init; } = [];

    /// <summary>His special moves, also by index.</summary>
    public Key<SpecialMoveConfig>[] SpecialMoves { get; init; } = [];

    public HittableType HittableType { get; init; }
    public Key<LootInfo> LootInfo { get; init; }
    public MapIconType IconType { get; init; } = MapIconType.RedDot;

    /// <summary>Shows his health bar above his head, and not on the screen.</summary>
    public bool ShowHealthBarOnBoss { get; init; }

    public Vector3 HealthBarOffset { get; init; }

    /// <summary>Half the width of his body in metres.</summary>
    public float Radius { get; init; } = 0.35f;

    /// <summary>Mass in kilograms.</summary>
    public float Mass { get; init; } = 90;

    [SelectiveString("SoundTypes")]
    public string StepSound { get; init; } = "None";

    /// <summary>Sound of his voice when he is hurt.</summary>
    [SelectiveString("SoundTypes")]
    public string HurtSound { get; init; } = "None";

    /// <summary>Whether he plays an entrance animation before he fights.</summary>
    public bool MakesEntrance { get; init; }

    internal bool ChangesModel => AdditionalModelTemplates.Length > 0;

    public override IEnumerable<string> GetModels() => [ModelTemplate, .. AdditionalModelTemplates];
}
