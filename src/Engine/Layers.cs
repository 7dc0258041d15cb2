namespace Halyard.Engine;

/// <summary>The layers, at most 32, that sort objects for collisions, queries and cameras. The game defines them once; there are no others.</summary>
public sealed class Layers
{
    public const int Count = 32;

    /// <summary>Layer 0, on which every object starts.</summary>
    public const string Default = "Default";

    private readonly List<string> names = [Default];
    private readonly Dictionary<string, int> indices = new() { [Default] = 0 };

    /// <summary>The layer's index. An unknown name throws.</summary>
    public int this[string name] => indices.TryGetValue(name, out int index)
        ? index : throw new ArgumentException($"There is no layer \"{name}\". Known are: {string.Join(", ", names)}.", nameof(name));

    /// <summary>Assigns a name the next free index.</summary>
    public void Define(string name)
    {
        if (names.Count == Count) throw new InvalidOperationException($"No room for layer \"{name}\": all {Count} are taken.");
        indices.Add(name, names.Count);
        names.Add(name);
    }

    public LayerMask Mask(params ReadOnlySpan<string> layers)
    {
        uint bits = 0;
        foreach (string name in layers) bits |= 1u << this[name];
        return new(bits);
    }
}
