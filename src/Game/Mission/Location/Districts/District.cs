using Halyard.Game.Content;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>The people and vehicles of one kind of quarter.</summary>
[Database("districts", "District")]
public sealed class District : ContentInfo
{
    public NpcWithChance[] NpcProbabilities { get; init; } = [];
    public CarWithChance[] CarProbabilities { get; init; } = [];
}
