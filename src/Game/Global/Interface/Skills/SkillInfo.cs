using Halyard.Game.Content;

namespace Halyard.Game.Global.Interface.Skills;

/// <summary>A skill with all its levels.</summary>
public sealed class SkillInfo
{
    /// <summary>The stat that it raises.</summary>
    public required string Name { get; init; }

    public required StatTypeInfo SkillType { get; init; }
    public required string TitleKey { get; init; }
    public required string DescriptionKey { get; init; }
    public string Icon { get; init; } = "skill";

    /// <summary>With which the mannequin shows it; none leaves it as it stands.</summary>
    public ShopPreviewAnimationInfo? ShopPreviewAnim { get; init; }

    /// <summary>From the lowest level to the highest.</summary>
    public List<SkillUpgradeInfo> UpgradeInfos { get; } = [];

    /// <summary>The highest level that the player owns, and so the place of the next one among the levels.</summary>
    public int CurrentUpgrade { get; set; }

    public string Caption { get; set; } = "";
    public string Descr { get; set; } = "";
    public bool EnoughSp { get; set; }

    /// <summary>False where the skill belongs to a hero form that the player does not have.</summary>
    public bool ItemIsBought { get; set; } = true;

    public SkillUpgradeInfo? Next => CurrentUpgrade < UpgradeInfos.Count ? UpgradeInfos[CurrentUpgrade] : null;
}
