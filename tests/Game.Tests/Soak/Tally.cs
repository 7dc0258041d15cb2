/*
 * Counts by class what can be reached from a world, so that a soak of hours can show what piles
 * up. The constructor walks the heap once and keeps numbers and the ways to past scenes as text,
 * not the objects themselves. ToString gives the totals, and GrowthSince compares two such counts.
 */
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Scenes;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Tests.Soak;

/// <summary>What a world keeps alive at one moment.</summary>
internal sealed class Tally
{
    /// <summary>
    /// A class with 120 before and 150 now is 30 more; one that was missing before counts from 0.
    /// Only the biggest growths are listed.
    /// </summary>
    private const int GrowthsShown = 25;

    private readonly Dictionary<Type, int> counts = [];
    private readonly List<string> pastScenes = [];
    private int listeners;

    public Tally(World world)
    {
        foreach (var (value, way) in Heap.ReachableFrom(world, _ => false))
        {
            var type = value.GetType();
            counts[type] = counts.GetValueOrDefault(type) + 1;
            // Each Roster of another element is a type of its own, so the open definition is
            // compared and Count is read by reflection.
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Roster<>))
                listeners += (int)type.GetProperty(nameof(Roster<>.Count))!.GetValue(value)!;
            if (value is Scene { IsLoaded: false, Name: not "(originals)" }) pastScenes.Add($"{way}");
        }
    }

    public override string ToString()
        => $"{counts.Values.Sum()} things, {Of<SceneObject>()} objects, {Of<PooledCopy>()} of pools, {Of<Body>()} bodies, {listeners} listeners, "
            + string.Concat(pastScenes.Select(way => $"\n    A past scene is kept by {way}\n"));

    /// <summary>The classes of which there are most more than before.</summary>
    public IEnumerable<string> GrowthSince(Tally before)
        => counts.Select(line => (Type: line.Key, More: line.Value - before.counts.GetValueOrDefault(line.Key)))
            .Where(line => line.More > 0).OrderByDescending(line => line.More).Take(GrowthsShown)
            .Select(line => $"    {line.More,8} more, {counts[line.Type],8} in all: {line.Type}");

    /// <summary>
    /// Counts are kept by exact class, so objects of derived classes are not included.
    /// </summary>
    private int Of<T>() => counts.GetValueOrDefault(typeof(T));
}
