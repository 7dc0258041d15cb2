using System.Numerics;
using Halyard.Engine.Particles;
using Halyard.Engine.Sound;

namespace Halyard.Engine.Timelines;

/// <summary>
/// An authored sequence of fixed length, as content/timelines/README.md describes it. All positions are local to its player's object.
/// </summary>
public sealed record Timeline(string Name, float Seconds)
{
    public bool Loops { get; init; }

    /// <summary>The time of day that it shows; null leaves the world's.</summary>
    public float? Hour { get; init; }

    public CameraTrack? Camera { get; init; }
    public Role[] Roles { get; init; } = [];

    /// <summary>Events of the timeline, sorted by time.</summary>
    public Cue[] Cues { get; init; } = [];

    /// <summary>Names of the models that it brings along, for preloading.</summary>
    public IEnumerable<string> Models => Roles.Select(role => role.Model).OfType<string>();

    public int FindRole(string name) => Array.FindIndex(Roles, role => role.Name == name);
}

/// <summary>The camera's track: position, target, and in x of <paramref name="Lens"/> its field of view and in y its roll, in degrees.</summary>
public sealed record CameraTrack(KeyedPath Place, KeyedPath Look, KeyedPath Lens);

/// <summary>A time range of a timeline, in seconds.</summary>
public readonly record struct Period(float From, float To);

/// <summary>A person or thing that takes part.</summary>
public sealed record Role(string Name)
{
    /// <summary>The model that plays the role unless the game casts an object of its own.</summary>
    public string? Model { get; init; }

    /// <summary>The state machine that plays its clips; null for a role without any.</summary>
    public string? Machine { get; init; }

    public KeyedPath? Place { get; init; }

    /// <summary>Whether its heights count from the ground beneath it instead of from the stage.</summary>
    public bool StandsOnGround { get; init; }

    /// <summary>Index of the role that it moves along with, or -1. It shares that one's height over the stage.</summary>
    public int MovesWith { get; init; } = -1;

    /// <summary>Euler angles in degrees.</summary>
    public KeyedPath? Turn { get; init; }

    public KeyedPath? Size { get; init; }

    /// <summary>Time ranges in which it is visible. Null: always.</summary>
    public Period[]? Shown { get; init; }

    public Period[] Talks { get; init; } = [];

    /// <summary>Time ranges in which its eyes are closed.</summary>
    public Period[] Sleeps { get; init; } = [];

    /// <summary>Index of the role that it looks at, or -1.</summary>
    public int LooksAt { get; init; } = -1;
}

/// <summary>An event at one time of a timeline.</summary>
public abstract record Cue(float At)
{
    /// <summary>Index of the role to which it belongs, or -1.</summary>
    public int Role { get; init; } = -1;
}

/// <param name="At">Seconds into the timeline.</param>
/// <param name="Clip">What the role does from now on.</param>
/// <param name="Over">Seconds in which the old pose dies away.</param>
/// <param name="Pace">1 is the clip's own speed.</param>
/// <param name="From">Share of the clip at which it begins.</param>
public sealed record ClipCue(float At, string Clip, float Over, float Pace, float From) : Cue(At);

public sealed record SoundCue(float At, SoundSet Sound, float Volume) : Cue(At);

/// <summary>Plays a particle effect once, or loops it for <see cref="Seconds"/>.</summary>
public sealed record EffectCue(float At, EffectPlan Plan) : Cue(At)
{
    public float Seconds { get; init; }
    public float Scale { get; init; } = 1;
    public string? Bone { get; init; }
    public Vector3 Place { get; init; }
    public Vector3 Turn { get; init; }
}

/// <summary>A named event for the game.</summary>
public sealed record MarkCue(float At, string Name) : Cue(At);
