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

    /// <summary>The animation with which the mannequin demonstrates it, if any.</summary>
    public ShopPreviewAnimationInfo? ShopPreviewAnim { get; init; }

    /// <summary>Levels in ascending order.</summary>
    public List<SkillUpgradeInfo> UpgradeInfos { get; } = [];

    /// <summary>The highest level that the player owns, which is also the index of the next one.</summary>
    public int CurrentUpgrade { get; set; }

    public string Caption { get; set; } = "";
    public string Descr { get; set; } = "";

    /// <summary>Name of the hero's form that has it; empty for skills of his own.</summary>
    public string Form { get; set; } = "";

    /// <summary>What it gives now and at the next level.</summary>
    public string Effect { get; set; } = "";

    public bool EnoughSp { get; set; }

    /// <summary>False if the skill belongs to a form of the hero that the player does not own.</summary>
    public bool ItemIsBought { get; set; } = true;

    public SkillUpgradeInfo? Next => CurrentUpgrade < UpgradeInfos.Count ? UpgradeInfos[CurrentUpgrade] : null;
}
