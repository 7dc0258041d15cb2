using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>Replaces some common things by rare ones, such as chests, which so need no place of their own in any yard.</summary>
internal static class Replacements
{
    private const float Gap = 0.08f;

    public static List<Thing> Apply(IEnumerable<Thing> furnished, CityPlan plan)
    {
        var rare = plan.Things.Where(kind => kind.Value.Replaces != null)
            .Select(kind => (Name: kind.Key, Kind: kind.Value, Taken: new List<Vector2>())).ToArray();
        var things = new List<Thing>();
        foreach (var thing in furnished)
        {
            var (name, kind, taken) = Array.Find(rare, one => one.Kind.Replaces!.Contains(thing.Kind)
                && one.Taken.TrueForAll(other => Vector2.Distance(other, thing.At) >= one.Kind.Apart));
            // What lies in the water stays what it is: nobody would look for a chest there.
            if (kind == null || thing.IsSunken)
            {
                things.Add(thing);
                continue;
            }
            taken.Add(thing.At);
            var put = new Thing(name, thing.At, thing.Turn, Lift: thing.Lift);
            var aside = Lines.Right(thing.Ahead) * (kind.Width + Gap) / 2;
            // What is narrow and upright stands in pairs.
            things.AddRange(kind.Height > kind.Width ? [put with { At = put.At - aside }, put with { At = put.At + aside }] : [put]);
        }
        return things;
    }
}
