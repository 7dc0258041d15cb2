using Halyard.Game.Content;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>The people and vehicles of one kind of quarter.</summary>
[Database("districts", "District")]
public sealed class District : ContentInfo
{
    public NpcWithChance[] NpcProbabilities { get; init; } = [];
    public CarWithChance[] CarProbabilities { get; init; } = [];

    /// <summary>How many people are out of doors, as a share of a full crowd.</summary>
    public float Bustle { get; init; } = 1;

    /// <summary>The same quarter late at night; none where it stays as it is.</summary>
    public Key<District> ByNight { get; init; }
}
