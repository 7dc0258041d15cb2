namespace Halyard.Game.Global.Interface.Skills;

/// <summary>Effect and price of one level.</summary>
public sealed record SkillUpgradeInfo(int Level, float IncValue, int Price);
