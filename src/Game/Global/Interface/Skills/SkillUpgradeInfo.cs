namespace Halyard.Game.Global.Interface.Skills;

/// <summary>What one level gives and costs.</summary>
public sealed record SkillUpgradeInfo(int Level, float IncValue, int Price);
