using Halyard.Engine.Content;

namespace Halyard.Engine.Input;

/// <summary>All key and button bindings of the game, read from one file.</summary>
public sealed class Bindings
{
    /// <summary>
    /// Bindings by situation. Each situation has its own copies of the general ones, because which chords hide a button differs between them.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, Binding>> bySituation = [];

    public Bindings(IReadOnlyList<Binding> all)
    {
        All = all;
        foreach (string situation in all.Select(binding => binding.Situation).Append("").Distinct())
        {
            var actions = bySituation[situation] = [];
            foreach (var binding in all.Where(binding => binding.Situation == "").Concat(all.Where(binding => binding.Situation == situation)))
                actions[binding.Action] = binding.Copy();
            // "LeftShoulder+Up" must not do what "Up" alone does.
            foreach (var binding in actions.Values)
                foreach (var other in actions.Values) binding.YieldTo(other);
        }
    }

    public IReadOnlyList<Binding> All { get; }

    /// <summary>Degrees that the view turns for the smallest movement that a mouse reports.</summary>
    public float DegreesPerMouseCount { get; private init; } = 0.08f;

    public static Bindings Load(string path, Faults faults)
    {
        var file = DataValue.Read(path, faults);
        float degrees = file.Get("degreesPerMouseCount").Number();
        var bindings = new List<Binding>();
        foreach (var entry in file.Get("bindings").Items)
        {
            bindings.Add(new()
            {
                Action = entry.Get("action").Text(),
                Situation = entry.Text("in", ""),
                Plus = Chords(entry.Find("plus")),
                Minus = Chords(entry.Find("minus")),
                Axes = AxesOf(entry.Find("axes")),
                MinusAxes = AxesOf(entry.Find("minusAxes")),
            });
        }
        file.FaultUnread();
        return new(bindings) { DegreesPerMouseCount = degrees };
    }

    /// <summary>Whether any binding names this situation.</summary>
    public bool Knows(string situation) => bySituation.ContainsKey(situation);

    /// <summary>The binding of an action in a situation: its own there, else the general one.</summary>
    public Binding? Find(string action, string situation = "") => (bySituation.GetValueOrDefault(situation) ?? bySituation[""]).GetValueOrDefault(action);

    private static Chord[] Chords(DataValue? list)
    {
        var chords = new List<Chord>();
        foreach (var item in list?.Items ?? [])
        {
            if (Chord.Parse(item.Text()) is { } chord) chords.Add(chord);
            else item.Fault($"\"{item.Text()}\" is no key or button.");
        }
        return [.. chords];
    }

    private static Axis[] AxesOf(DataValue? list)
    {
        var axes = new List<Axis>();
        foreach (var item in list?.Items ?? [])
        {
            if (Enum.TryParse(item.Text(), out Axis axis)) axes.Add(axis);
            else item.Fault($"\"{item.Text()}\" is no stick or trigger.");
        }
        return [.. axes];
    }
}
