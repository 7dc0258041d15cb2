using Halyard.Engine.Maths;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Player.Experience;

/// <summary>Experience needed for each level.</summary>
[Database("experience", "Experience")]
public sealed class ExperienceInfo : ContentInfo
{
    /// <summary>Level by total experience.</summary>
    public required Curve ExpToLevelCurve { get; init; }

    public ExperienceGainEventInfo[] ExpGainInfos { get; init; } = [];
    public int SkillPointsPerLevel { get; init; } = 5;
}
