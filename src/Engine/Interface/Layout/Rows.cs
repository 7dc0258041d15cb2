using System.Collections;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>The rows of a list: instances of a template that are reused when the list changes.</summary>
/// <param name="place">Usually an object with a <see cref="Stack"/> or a <see cref="Grid"/>.</param>
public sealed class Rows<TRow>(SceneObject place, Template template) : IReadOnlyList<TRow> where TRow : Component
{
    private readonly List<TRow> rows = [];

    public int Count { get; private set; }

    public TRow this[int index] => index < Count ? rows[index] : throw new ArgumentOutOfRangeException(nameof(index), index, "There is no such row.");

    public IEnumerator<TRow> GetEnumerator() => rows.Take(Count).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Shows one row for each item.</summary>
    public void Show<T>(IReadOnlyList<T> items, Action<TRow, T, int> fill)
    {
        Count = items.Count;
        while (rows.Count < Count) rows.Add(template.Instantiate(place.World, place).Get<TRow>());
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Object.IsActive = i < Count;
            if (i < Count) fill(rows[i], items[i], i);
        }
    }
}
