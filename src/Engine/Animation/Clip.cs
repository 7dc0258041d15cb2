using System.Numerics;
using Halyard.Engine.Content;

namespace Halyard.Engine.Animation;

/// <summary>An event that a clip's maker marked at a fraction of its length: "step", "hit", "release".</summary>
public readonly record struct ClipEvent(float At, string Name);

/// <summary>
/// An animation clip with its root motion. Metadata such as the speed over ground is known without any skeleton; the poses are read when somebody
/// shows them.
/// </summary>
public sealed class Clip
{
    private readonly float[] left;
    private readonly float[] right;

    private Clip(string name, float seconds, float[] left, float[] right)
    {
        Name = name;
        Seconds = seconds;
        this.left = left;
        this.right = right;
    }

    public string Name { get; }
    public float Seconds { get; }
    public bool Loops { get; private init; }

    /// <summary>Root motion's speed to the right and ahead in metres a second, for a body of size 1.</summary>
    public Vector2 Speed { get; private init; }

    /// <summary>Root rotation over the whole clip, in degrees to the right.</summary>
    public float Turn { get; private init; }

    /// <summary>Height that the root gains over the whole clip, in metres.</summary>
    public float Rise { get; private init; }

    /// <summary>Climbing speed up a wall, in metres a second.</summary>
    public float Climb { get; private init; }

    public ClipEvent[] Events { get; private init; } = [];

    /// <summary>Kind of object in the figure's hands in this clip, such as "pistol" or "rifle".</summary>
    public string? Holds { get; private init; }

    internal ClipFrames? Frames { get; set; }

    internal bool Travels => Speed != Vector2.Zero;

    /// <summary>A placeholder for a missing clip: one second of the skeleton in its rest pose.</summary>
    public static Clip Missing(string name) => new(name, 1, [0, 1], [0, 1]) { Loops = true };

    public static Clip Read(string name, DataValue facts)
    {
        float seconds = facts.Get("seconds").Number();
        if (seconds <= 0) facts.Fault($"\"{name}\" must take some time.");
        var speed = Pair(facts.Get("speed"));
        _ = facts.Find("travel");
        return new(name, Math.Max(seconds, 0.01f), Spans(facts.Get("left")), Spans(facts.Get("right")))
        {
            Loops = facts.Get("loop").Flag(),
            Speed = speed,
            Turn = facts.Number("turn", 0),
            Rise = facts.Number("rise", 0),
            Climb = facts.Number("climb", 0),
            Events = facts.Find("events")?.Items.Select(item => new ClipEvent(item.Get("at").Number(), item.Get("name").Text())).ToArray() ?? [],
            Holds = facts.Find("holds")?.Text(),
        };
    }

    /// <summary>Whether a foot is planted at a fraction of the clip.</summary>
    public bool Stands(bool isLeft, float share)
    {
        var spans = isLeft ? left : right;
        for (int i = 0; i < spans.Length; i += 2)
        {
            float start = spans[i], end = spans[i + 1];
            // In a loop a foot may come down before the end and leave after the start.
            if (start <= end ? share >= start && share <= end : share >= start || share <= end) return true;
        }
        return false;
    }

    private static Vector2 Pair(DataValue value)
    {
        if (value.Items.Count == 2) return new(value.Items[0].Number(), value.Items[1].Number());
        value.Fault("Here should be two numbers: to the right and ahead.");
        return default;
    }

    private static float[] Spans(DataValue value)
    {
        if (value.Items.Count % 2 == 0) return [.. value.Items.Select(item => item.Number())];
        value.Fault("Here should be pairs of start and end.");
        return [];
    }
}
