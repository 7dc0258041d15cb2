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
    public static readonly FlockKind Amber = Fish(new(4, 1, 0.15f, 1), new(0.8f, 1.15f)), Silver = Fish(new(1.6f, 1.65f, 1.5f, 1), new(0.65f, 1)),
        Coral = Fish(new(4, 0.5f, 0.5f, 1), new(0.9f, 1.3f));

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
            MinSpeed = 1.2f, MaxSpeed = 4, TurnSpeed = 3, CohesionRadius = 3.5f, CohesionPlayerRadius = 4, SeparationDistance = 1.5f,
            Height = 0.38f, HalfLength = 0.5f, ViewRoom = 0.9f,
        };
}
