using System.Numerics;
using Halyard.Game.Mission.World.City.Land;
using Halyard.Game.Mission.World.City.Plan;
using Halyard.Game.Mission.World.City.Streets;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>Trees and lamps along the kerbs, washing across the lanes, and in every street one small sign that something is wrong with weight.</summary>
internal sealed class StreetFurnisher(CityPlan plan, Ground ground, BuiltBlock built)
{
    private const float WidePavement = 3;

    public void Furnish(StreetNet streets)
    {
        var edges = streets.Edges.Where(edge => edge.Street.Level == 0 && edge.Kind.ForCars && edge.Kind.Pavement > 0).ToList();
        foreach (var edge in edges) Furnish(edge);
        foreach (var street in edges.GroupBy(edge => edge.Street.Name))
        {
            var longest = street.MaxBy(edge => edge.Length)!;
            string sign = plan.Signs[street.Key.Sum(letter => letter) % plan.Signs.Length];
            Put(sign, longest, longest.Length * 0.45f, longest.Kind.HalfWidth + longest.Kind.Pavement * 0.7f);
        }
    }

    private void Furnish(StreetEdge edge)
    {
        var kind = edge.Kind;
        float from = edge.Start.Setback + 4, to = edge.Length - edge.End.Setback - 4;
        float kerb = kind.HalfWidth + (kind.Pavement < WidePavement ? kind.Pavement - 0.3f : 1);
        bool isMain = kind.Lanes > 1;
        if (kind.Pavement >= WidePavement)
        {
            int[] rows = kind.Median > 4 ? [-1, 0, 1] : [-1, 1];
            foreach (int side in rows)
                for (float along = from + 5; along < to - 4; along += isMain ? 12 : 17)
                    if (SpotAt(edge, along, side * kerb) is { } at) built.Trees.Add(new(edge.Street.Tree, at, 6 + (int)(along * 7) % 3));
        }
        if (kind.Things is { } things)
        {
            float spacing = kind.Pavement < WidePavement ? 6 : isMain ? 12 : 17;
            int next = edge.From.Id;
            for (float along = from; along < to; along += spacing, next++)
                Put(things[next % things.Length], edge, along, next % 2 == 0 ? kerb : -kerb);
        }
        // Wide junctions would lie in the dark; the traffic lights stand on the other side.
        if (isMain && edge.From.HasSignals) Put("lamp", edge, edge.Start.Setback + 1, kerb);
        if (isMain && edge.To.HasSignals) Put("lamp", edge, edge.Length - edge.End.Setback - 1, -kerb);
        if (kind.Over != "")
            for (float along = from + 6; along < to - 4; along += 24) Put(kind.Over, edge, along, 0);
    }

    private void Put(string thing, StreetEdge edge, float along, float right)
    {
        if (thing == "" || SpotAt(edge, along, right) is not { } at) return;
        var ahead = edge.At(along).Ahead;
        float turn = MathF.Atan2(ahead.X, ahead.Y) * 180 / MathF.PI + (right < 0 ? 180 : 0);
        built.Things.Add(new(thing, at, turn, YardFurnisher.Paints[(int)along % YardFurnisher.Paints.Length]));
    }

    private Vector2? SpotAt(StreetEdge edge, float along, float right)
    {
        var spot = edge.At(along);
        return ground.IsWater(spot.Point) ? null : spot.Beside(right);
    }
}
