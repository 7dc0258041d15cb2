using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Measures how much of each party wall between terraced houses is hidden by the neighbours.</summary>
internal static class PartyWalls
{
    /// <summary>Distance outside a wall at which a neighbour is searched for, and the distance between two samples, in metres.</summary>
    private const float Outside = 0.7f, Step = 2;

    /// <summary>Sets the hidden heights of a house's party walls. One that stands free for most of its length becomes an ordinary wall.</summary>
    public static Building Measure(Building house, List<Building> block)
    {
        if (!house.Walls.Contains(WallUse.Party)) return house;
        var uses = (WallUse[])house.Walls.Clone();
        var hidden = new float[uses.Length];
        for (int i = 0; i < uses.Length; i++)
        {
            if (uses[i] != WallUse.Party) continue;
            float? top = HighestBefore(house.Corners[i], house.Corners[(i + 1) % uses.Length], house, block);
            if (top == null) uses[i] = WallUse.Court;
            hidden[i] = top ?? house.Bottom;
        }
        return house with { Walls = uses, Neighbours = hidden };
    }

    private static float? HighestBefore(Vector2 from, Vector2 to, Building house, List<Building> block)
    {
        var outwards = Lines.Right(Vector2.Normalize(to - from)) * Outside;
        int looks = 1 + (int)(Vector2.Distance(from, to) / Step);
        float highest = float.MinValue;
        int met = 0;
        for (int i = 0; i < looks; i++)
        {
            var point = Vector2.Lerp(from, to, (i + 0.5f) / looks) + outwards;
            if (block.Find(other => !ReferenceEquals(other, house) && other.Outline.Contains(point)) is not { } neighbour) continue;
            highest = Math.Max(highest, neighbour.Top + neighbour.RoofHeight);
            met++;
        }
        return 2 * met >= looks ? highest : null;
    }
}
