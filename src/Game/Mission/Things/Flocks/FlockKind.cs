using System.Numerics;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Mission.Things.Flocks;

/// <summary>Look and steering of a kind of flock. Speeds are in metres a second, distances in metres.</summary>
/// <param name="RunModels">The poses of one beat of wings or tail; the second is also that of gliding.</param>
internal sealed record FlockKind(FlockPrototype Prototype, string IdleModel, string[] RunModels, RangedFloat StartSize, float BeatsPerSecond)
{
    public static readonly FlockKind Gulls
        = new(FlockPrototype.Bird, "city/gull", ["city/gull_up", "city/gull_level", "city/gull_down"], new(1.05f, 1.35f), 3.6f);

    /// <summary>Fish in the colours of one kind: blue on blue nobody sees them.</summary>
    public static readonly FlockKind Amber = Fish(new(9, 1.3f, 0.15f, 1), new(3.2f, 4.8f)), Silver = Fish(new(3.2f, 3.3f, 3, 1), new(2.6f, 4)),
        Coral = Fish(new(9, 0.6f, 0.7f, 1), new(4, 5.5f));

    /// <summary>How fast a velocity follows the wanted one, per second.</summary>
    public float TurnSpeed { get; init; } = 2.5f;

    public Vector4 Tint { get; init; } = Vector4.One;

    /// <summary>The same for a camera above the water. From there fish are dark.</summary>
    public Vector4 TintFromAir { get; init; } = Vector4.One;

    public float MinSpeed { get; init; } = 6;
    public float MaxSpeed { get; init; } = 15;
    public float CohesionRadius { get; init; } = 7;
    public float CohesionPlayerRadius { get; init; } = 7;
    public float SeparationDistance { get; init; } = 5;
    public float CohesionCoefficient { get; init; } = 1;
    public float AlignmentCoefficient { get; init; } = 0.9f;
    public float SeparationCoefficient { get; init; } = 10;

    /// <summary>Height and half the length of an animal of size 1.</summary>
    public float Height { get; init; }
    public float HalfLength { get; init; }

    /// <summary>Distance kept from the line between the camera and the hero; 0 for animals that may cross it.</summary>
    public float ViewRoom { get; init; }

    public IEnumerable<string> Models => [IdleModel, .. RunModels];

    private static FlockKind Fish(Vector4 tint, RangedFloat size)
        => new(FlockPrototype.Fish, "city/fish_straight", ["city/fish_left", "city/fish_straight", "city/fish_right"], size, 4.5f)
        {
            Tint = tint, TintFromAir = new(0.3f, 0.3f, 0.3f, 1),
            MinSpeed = 1.2f, MaxSpeed = 4, TurnSpeed = 3, CohesionRadius = 3, CohesionPlayerRadius = 4, SeparationDistance = 1,
            Height = 0.22f, HalfLength = 0.24f, ViewRoom = 0.9f,
        };
}
