using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halyard.Engine.Input;

/// <summary>All keys and buttons of the game, read from one file.</summary>
public sealed class Bindings
{
    private static readonly JsonSerializerOptions format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    private sealed record Entry(string Action, string? In, string[]? Plus, string[]? Minus, Axis[]? Axes, Axis[]? MinusAxes);

    private sealed record Contents(float DegreesPerMouseCount, Entry[] Bindings);

    public Bindings(IReadOnlyList<Binding> all)
    {
        All = all;
        var chords = all.SelectMany(binding => binding.Plus.Concat(binding.Minus).Select(chord => (binding.Situation, Chord: chord))).ToArray();
        // "LeftShoulder+Up" must not do what "Up" alone does.
        foreach (var (situation, chord) in chords)
            foreach (var (otherSituation, other) in chords)
                if (other.Last == chord.Last && other.Held.Count > chord.Held.Count && (otherSituation == situation || otherSituation == ""))
                    chord.Longer.Add(other);
    }

    public IReadOnlyList<Binding> All { get; }

    /// <summary>How far the view turns for the smallest movement that a mouse reports.</summary>
    public float DegreesPerMouseCount { get; private init; } = 0.08f;

    public static Bindings Load(string file)
    {
        try
        {
            var contents = JsonSerializer.Deserialize<Contents>(File.ReadAllText(file), format) ?? throw new FormatException("The file is empty.");
            return new([.. contents.Bindings.Select(Read)]) { DegreesPerMouseCount = contents.DegreesPerMouseCount };
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            throw new FormatException($"{file}: {error.Message}", error);
        }
    }

    /// <summary>What drives an action in a situation, for hints and for the list in the options.</summary>
    public Binding? Find(string action, string situation = "")
    {
        Binding? general = null;
        foreach (var binding in All)
        {
            if (binding.Action != action) continue;
            if (binding.Situation == situation) return binding;
            if (binding.Situation == "") general = binding;
        }
        return general;
    }

    private static Binding Read(Entry entry) => new()
    {
        Action = entry.Action,
        Situation = entry.In ?? "",
        Plus = [.. (entry.Plus ?? []).Select(Chord.Parse)],
        Minus = [.. (entry.Minus ?? []).Select(Chord.Parse)],
        Axes = entry.Axes ?? [],
        MinusAxes = entry.MinusAxes ?? [],
    };
}
