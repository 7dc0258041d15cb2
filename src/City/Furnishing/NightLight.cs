using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>Measures how brightly lamps light the ground.</summary>
/// <param name="things">The things of the city, to which more may be added.</param>
internal sealed class NightLight(CityPlan plan, IReadOnlyList<Thing> things)
{
    private const float Cell = 50;

    /// <summary>The part of a cone, from its rim inwards, in which its light grows to its full strength.</summary>
    private const float SoftRim = 0.55f;

    private readonly Dictionary<(int X, int Z), List<(Vector2 At, float Height, LightPlan Plan)>> lamps = [];

    /// <summary>Number of things that were looked through already.</summary>
    private int known;

    /// <summary>The brightness of a white floor.</summary>
    public float At(Vector2 place)
    {
        for (; known < things.Count; known++)
        {
            var thing = things[known];
            if (plan.Things[thing.Kind].Light is not { } light) continue;
            var at = thing.SpotOf(light.Place);
            foreach (var cell in Squares.Touching(at - new Vector2(light.Reach), at + new Vector2(light.Reach), Cell))
            {
                if (!lamps.TryGetValue(cell, out var near)) lamps[cell] = near = [];
                near.Add((at, light.Height + thing.Lift, light));
            }
        }
        return lamps.GetValueOrDefault(Squares.Touching(place, place, Cell).First())?.Sum(lamp => From(lamp.At, lamp.Height, lamp.Plan, place)) ?? 0;
    }

    private static float From(Vector2 lamp, float height, LightPlan plan, Vector2 place)
    {
        float away2 = Vector2.DistanceSquared(lamp, place) + height * height, edge = Math.Max(0, 1 - away2 / (plan.Reach * plan.Reach));
        float down = height / MathF.Sqrt(away2), rim = MathF.Cos(float.DegreesToRadians(plan.Cone / 2));
        float inCone = plan.Cone > 0 ? Math.Clamp((down - rim) / (SoftRim * (1 - rim)), 0, 1) : 1;
        return plan.Power * edge * edge * down * inCone / away2;
    }
}
