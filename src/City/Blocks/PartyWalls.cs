using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Measures how much of each party wall between terraced houses is hidden by the neighbours.</summary>
internal static class PartyWalls
{
    /// <summary>Distance outside a wall at which a neighbour is searched for, and the greatest distance between two samples, in metres.</summary>
    private const float Outside = 0.7f, Step = 1;

    /// <summary>Length in metres from which on the end of a wall that stands free becomes a wall of its own, with windows.</summary>
    private const float LeastFree = 2.5f;

    /// <summary>A part of a wall up to the next one, and the height up to which neighbours hide it; none where it stands free.</summary>
    private readonly record struct Stretch(Vector2 From, float? Hidden);

    /// <summary>Sets the hidden heights of a house's party walls. What stands free of them becomes an ordinary wall.</summary>
    public static Building Measure(Building house, List<Building> block)
    {
        if (!house.Walls.Contains(WallUse.Party)) return house;
        var (corners, uses, gables, hidden) = (new List<Vector2>(), new List<WallUse>(), new List<bool>(), new List<float>());
        for (int i = 0; i < house.Corners.Length; i++)
        {
            bool isShared = house.Walls[i] == WallUse.Party;
            foreach (var (from, top) in isShared ? Divide(house.Corners[i], house.Corners[(i + 1) % house.Corners.Length], house, block) : [new(house.Corners[i], null)])
            {
                corners.Add(from);
                uses.Add(isShared && top == null ? WallUse.Court : house.Walls[i]);
                gables.Add(house.Gables[i]);
                hidden.Add(top ?? house.Bottom);
            }
        }
        return house with { Corners = [.. corners], Walls = [.. uses], Gables = [.. gables], Neighbours = [.. hidden] };
    }

    /// <summary>Divides a wall where its neighbours begin and end, if enough of it stands free there.</summary>
    private static IEnumerable<Stretch> Divide(Vector2 from, Vector2 to, Building house, List<Building> block)
    {
        float length = Vector2.Distance(from, to);
        float?[] tops = LookBeside(from, to, 1 + (int)(length / Step), house, block);
        int first = Array.FindIndex(tops, top => top != null), end = Array.FindLastIndex(tops, top => top != null) + 1;
        if (first < 0) return [new(from, null)];
        if (first * length / tops.Length < LeastFree) first = 0;
        if ((tops.Length - end) * length / tops.Length < LeastFree) end = tops.Length;
        float?[] met = [.. tops[first..end].Where(top => top != null)];
        // A wall with more gaps than neighbours is an ordinary one.
        if (2 * met.Length < end - first) return [new(from, null)];
        var stretches = new List<Stretch> { new(Vector2.Lerp(from, to, first / (float)tops.Length), met.Max()) };
        if (first > 0) stretches.Insert(0, new(from, null));
        if (end < tops.Length) stretches.Add(new(Vector2.Lerp(from, to, end / (float)tops.Length), null));
        return stretches;
    }

    /// <summary>The top of the neighbour at each of some places along a wall; none where there is no neighbour.</summary>
    private static float?[] LookBeside(Vector2 from, Vector2 to, int looks, Building house, List<Building> block)
    {
        var outwards = Lines.Right(Vector2.Normalize(to - from)) * Outside;
        return [.. Enumerable.Range(0, looks).Select(i =>
        {
            var point = Vector2.Lerp(from, to, (i + 0.5f) / looks) + outwards;
            var neighbour = block.Find(other => !ReferenceEquals(other, house) && other.Outline.Contains(point));
            return neighbour?.Top + neighbour?.RoofHeight;
        })];
    }
}
