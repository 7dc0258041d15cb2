using Halyard.Game.Common.Values;

namespace Halyard.Game.Mission.Things.Flocks;

/// <summary>Look and steering of a kind of flock. Speeds are in metres a second, distances in metres.</summary>
/// <param name="RunModels">The poses of one beat of wings or tail; the second is also that of gliding.</param>
internal sealed record FlockKind(FlockPrototype Prototype, string IdleModel, string[] RunModels, RangedFloat StartSize, float BeatsPerSecond)
{
    public static readonly FlockKind Gulls
        = new(FlockPrototype.Bird, "city/gull", ["city/gull_up", "city/gull_level", "city/gull_down"], new(1.05f, 1.35f), 3.6f);

    public static readonly FlockKind Fish
        = new(FlockPrototype.Fish, "city/fish_straight", ["city/fish_left", "city/fish_straight", "city/fish_right"], new(1.5f, 2.3f), 4.5f)
        {
            MinSpeed = 1.2f, MaxSpeed = 4, TurnSpeed = 3, CohesionRadius = 3, CohesionPlayerRadius = 4, SeparationDistance = 1,
        };

    /// <summary>How fast a velocity follows the wanted one, per second.</summary>
    public float TurnSpeed { get; init; } = 2.5f;

    public float MinSpeed { get; init; } = 6;
    public float MaxSpeed { get; init; } = 15;
    public float CohesionRadius { get; init; } = 7;
    public float CohesionPlayerRadius { get; init; } = 7;
    public float SeparationDistance { get; init; } = 5;
    public float CohesionCoefficient { get; init; } = 1;
    public float AlignmentCoefficient { get; init; } = 0.9f;
    public float SeparationCoefficient { get; init; } = 10;

    public IEnumerable<string> Models => [IdleModel, .. RunModels];
}
