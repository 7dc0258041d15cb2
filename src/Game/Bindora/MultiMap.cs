using System.Diagnostics.CodeAnalysis;

namespace Halyard.Game.Bindora;

/// <summary>A map from a key to one or more values, in the order of insertion.</summary>
public sealed class MultiMap<K, V> where K : notnull
{
    private readonly Dictionary<K, List<V>> values = [];

    public IReadOnlyCollection<K> Keys => values.Keys;

    public void Add(K key, V value)
    {
        if (values.TryGetValue(key, out var known)) known.Add(value);
        else values.Add(key, [value]);
    }

    public bool ContainsKey(K key) => values.ContainsKey(key);

    /// <summary>The first value of the key.</summary>
    public bool TryGetValue(K key, [MaybeNullWhen(false)] out V value)
    {
        bool isKnown = values.TryGetValue(key, out var known);
        value = isKnown ? known![0] : default;
        return isKnown;
    }

    public IReadOnlyList<V> ValuesByKey(K key) => values.TryGetValue(key, out var known) ? known : [];
}
