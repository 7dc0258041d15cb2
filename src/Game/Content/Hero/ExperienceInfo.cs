using Halyard.Engine.Maths;

namespace Halyard.Game.Content;

/// <summary>Experience needed for each level.</summary>
[Database("experience", "Experience")]
public sealed class ExperienceInfo : ContentInfo
{
    public const string Hero = "Experience/Hero";

    /// <summary>Name of the saved value.</summary>
    public const string SavedKey = "PlayerExperience";

    /// <summary>Level by total experience.</summary>
    public required Curve ExpToLevelCurve { get; init; }

    public ExperienceGainEventInfo[] ExpGainInfos { get; init; } = [];
    public int SkillPointsPerLevel { get; init; } = 5;

    /// <summary>Share of a level that is done, from 0 to 1.</summary>
    public float GetLevelProgress(int level, float experience) => Math.Clamp(ExpToLevelCurve[experience] - level, 0, 1);
}
