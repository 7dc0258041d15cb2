using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Land;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>
/// Gives open ground a use: one of the yards of its kind of block, in rows along its longer side. Its things are only wishes until the whole city
/// is furnished, and those that find no room stay out.
/// </summary>
internal sealed class YardFurnisher(CityPlan plan, BlockKind kind, Random random, BuiltBlock built)
{
    /// <summary>Larger courts have several uses.</summary>
    private const float LargestYard = 900;

    private const int MostHalvings = 6;

    /// <summary>Metres from one patch of plants to the next, and from grove to grove.</summary>
    private const float PatchSize = 40, GroveSize = 140;

    public void Furnish(Area open, Area passages, int halvings = 0)
    {
        if (kind.Yards is not { } names || open.Size < 45) return;
        string name = names[random.Next(names.Length)];
        if (name == "") return;
        var yard = plan.Yards[name];
        if (yard.Ground != null && open.Size > LargestYard && halvings < MostHalvings && LongBox.Around(open) is { } whole)
        {
            var half = whole.Slice(-5, whole.Length / 2);
            foreach (var part in open.Shared(half).Parts) Furnish(part, passages, halvings + 1);
            foreach (var part in open.Without(half).Parts) Furnish(part, passages, halvings + 1);
            return;
        }
        if (yard.Ground is { } tint) built.Yards.Add(new(open, yard.Surface, tint));
        Fill(yard, open.Grow(-1.8f, Corners.Mitred).Without(passages.Grow(1)));
    }

    public void Plant(Area open)
    {
        if (open.IsEmpty) return;
        var inside = new AreaFinder(open);
        Vector2 min = open.Min, size = open.Max - min;
        int wanted = (int)(size.X * size.Y * kind.Trees / 100);
        for (int i = 0; i < wanted; i++)
        {
            var at = min + new Vector2(size.X * random.NextSingle(), size.Y * random.NextSingle());
            // Trees stand in groves, not in an even carpet.
            bool isInGrove = Mottle.At(at, GroveSize) > -0.1f + 0.25f * random.NextSingle();
            if (isInGrove && inside.Has(at)) built.Things.Add(new(PickTree(), at, 0));
        }
    }

    public void Fill(YardKind yard, Area open)
    {
        if (LongBox.Around(open) is not { } box) return;
        var inside = new AreaFinder(open);
        int next = random.Next(yard.Things.Length);
        var shift = new Vector2(PatchSize * random.NextSingle());
        foreach (float across in Rows(box.Width, yard.Apart.Y))
            foreach (float along in Rows(box.Length, yard.Apart.X))
            {
                string thing = yard.Things[next++ % yard.Things.Length];
                var disorder = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 2 * yard.Loose;
                var at = box.At(along, across) + disorder;
                if (thing == "" || yard.Patchy && Mottle.At(at + shift, PatchSize) < random.NextSingle() * 0.5f - 0.2f || !inside.Has(at)) continue;
                built.Things.Add(new(thing == "tree" ? PickTree() : thing, at, box.Turn + Disorder(yard) * random.NextSingle()));
            }
    }

    /// <summary>As many as fit, but at least one, with equal margins.</summary>
    private static IEnumerable<float> Rows(float length, float apart)
    {
        int count = Math.Max(1, (int)MathF.Round(length / apart));
        return Enumerable.Range(0, count).Select(row => length / 2 + (row - (count - 1) / 2f) * apart);
    }

    private string PickTree() => kind.Woods is { } woods ? woods[random.Next(woods.Length)] : "lime";

    private static float Disorder(YardKind yard) => yard.Loose > 1 ? 360 : yard.Loose * 20;
}
