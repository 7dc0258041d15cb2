using System.Numerics;
using Halyard.Engine.Particles;
using Halyard.Engine.Sound;

namespace Halyard.Engine.Timelines;

/// <summary>An authored scene of fixed length, as content/timelines/README.md describes it. All places are local to its player's object.</summary>
public sealed record Timeline(string Name, float Seconds)
{
    public bool Loops { get; init; }

    /// <summary>The hour of the day that it shows; null leaves the world's.</summary>
    public float? Hour { get; init; }

    public CameraTrack? Camera { get; init; }
    public Role[] Roles { get; init; } = [];

    /// <summary>In the order of their times.</summary>
    public Cue[] Cues { get; init; } = [];

    /// <summary>The models that it brings along, for whoever wants them read ahead.</summary>
    public IEnumerable<string> Models => Roles.Select(role => role.Model).OfType<string>();

    public int FindRole(string name) => Array.FindIndex(Roles, role => role.Name == name);
}

/// <summary>Where the camera is, what it looks at, and in x of <paramref name="Lens"/> its field of view and in y its roll, in degrees.</summary>
public sealed record CameraTrack(KeyedPath Place, KeyedPath Look, KeyedPath Lens);

/// <summary>A stretch of a timeline, in seconds.</summary>
public readonly record struct Period(float From, float To);

/// <summary>Somebody or something that takes part.</summary>
public sealed record Role(string Name)
{
    /// <summary>Plays the role unless the game casts an object of its own.</summary>
    public string? Model { get; init; }

    /// <summary>The state machine that shows its clips; none for a role without any.</summary>
    public string? Machine { get; init; }

    public KeyedPath? Place { get; init; }

    /// <summary>Euler angles in degrees.</summary>
    public KeyedPath? Turn { get; init; }

    public KeyedPath? Size { get; init; }

    /// <summary>Null where it is seen all the time.</summary>
    public Period[]? Shown { get; init; }

    public Period[] Talks { get; init; } = [];

    /// <summary>With closed eyes.</summary>
    public Period[] Sleeps { get; init; } = [];

    /// <summary>Index of the role at whose head it looks, or -1.</summary>
    public int LooksAt { get; init; } = -1;
}

/// <summary>Something that happens at one moment.</summary>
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

/// <summary>A particle effect, shown once, or going on for <see cref="Seconds"/>.</summary>
public sealed record EffectCue(float At, EffectPlan Plan) : Cue(At)
{
    public float Seconds { get; init; }
    public float Scale { get; init; } = 1;
    public string? Bone { get; init; }
    public Vector3 Place { get; init; }
    public Vector3 Turn { get; init; }
}

/// <summary>A named moment that is told to the game.</summary>
public sealed record MarkCue(float At, string Name) : Cue(At);
