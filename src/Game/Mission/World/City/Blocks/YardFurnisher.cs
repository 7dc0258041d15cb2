using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>Gives open ground a use: one of the yards of its kind of block, in rows along its longer side.</summary>
internal sealed class YardFurnisher(CityPlan plan, BlockKind kind, Random random, BuiltBlock built)
{
    /// <summary>Larger courts have several uses.</summary>
    private const float LargestYard = 900;

    private const int MostHalvings = 6;

    public static readonly Colour[] Paints =
    [
        Colour.Parse("#d9503f"), Colour.Parse("#2f6fb0"), Colour.Parse("#e8b53a"), Colour.Parse("#f6f1e6"), Colour.Parse("#3aa39a"), Colour.Parse("#8d9aa3"),
    ];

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
        var inner = open.Grow(-1.8f, Corners.Mitred);
        if (LongBox.Around(inner) is { } box) Fill(yard, box, new(inner), new(passages.Grow(1)));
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
            float grove = MathF.Sin(at.X * 0.041f + MathF.Sin(at.Y * 0.027f) * 2) + MathF.Sin(at.Y * 0.047f + 1);
            bool isInGrove = grove > -0.2f + 0.5f * random.NextSingle();
            if (isInGrove && inside.Has(at)) built.Trees.Add(new(PickTree(), at, 5 + 6 * random.NextSingle()));
        }
    }

    private void Fill(YardKind yard, LongBox box, AreaFinder inside, AreaFinder passages)
    {
        int next = random.Next(yard.Things.Length);
        for (float across = yard.Apart.Y / 2; across < box.Width; across += yard.Apart.Y)
            for (float along = yard.Apart.X / 2; along < box.Length; along += yard.Apart.X)
            {
                string thing = yard.Things[next++ % yard.Things.Length];
                var disorder = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 2 * yard.Loose;
                var at = box.At(along, across) + disorder;
                if (thing == "" || !inside.Has(at) || passages.Has(at)) continue;
                if (thing == "tree") built.Trees.Add(new(PickTree(), at, 5 + 3 * random.NextSingle()));
                else built.Things.Add(new(thing, at, box.Turn + Disorder(yard) * random.NextSingle(), Paints[random.Next(Paints.Length)]));
            }
    }

    private string PickTree() => kind.Woods is { } woods ? woods[random.Next(woods.Length)] : "tree1";

    private static float Disorder(YardKind yard) => yard.Loose > 1 ? 360 : yard.Loose * 20;
}
