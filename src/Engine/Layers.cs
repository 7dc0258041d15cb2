namespace Halyard.Engine;

/// <summary>The 32 layers that sort objects for collisions, queries and cameras, by name.</summary>
public sealed class Layers
{
    public const int Count = 32;

    private readonly string?[] names = new string?[Count];

    public Layers() => names[0] = "Default";

    /// <summary>The layer's index. An unknown name takes the next free place.</summary>
    public int this[string name]
    {
        get
        {
            int index = Array.IndexOf(names, name);
            if (index >= 0) return index;
            index = Array.IndexOf(names, null);
            if (index < 0) throw new InvalidOperationException($"No room for layer \"{name}\": all {Count} are taken.");
            names[index] = name;
            return index;
        }
    }

    public string NameOf(int layer) => names[layer] ?? $"Layer {layer}";

    /// <summary>Fixes the place of a name that content refers to by number.</summary>
    public void Name(int layer, string name) => names[layer] = name;

    public LayerMask Mask(params ReadOnlySpan<string> layers)
    {
        uint bits = 0;
        foreach (string name in layers) bits |= 1u << this[name];
        return new(bits);
    }
}
