using Halyard.Engine.Content;

namespace Halyard.Engine.Input;

/// <summary>All keys and buttons of the game, read from one file.</summary>
public sealed class Bindings
{
    public Bindings(IReadOnlyList<Binding> all)
    {
        All = all;
        // "LeftShoulder+Up" must not do what "Up" alone does.
        foreach (var binding in all)
            foreach (var other in all)
                if (other.Situation == "" || other.Situation == binding.Situation) binding.YieldTo(other);
    }

    public IReadOnlyList<Binding> All { get; }

    /// <summary>How far the view turns for the smallest movement that a mouse reports.</summary>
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
