using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Plan;

namespace Halyard.City.Furnishing;

/// <summary>
/// Grows kelp, sea grass and reefs in patches on the bed of the sea and of lakes, all of which can be swum through. Among them, and on the bare floor of
/// docks and channels, lies what the city has lost.
/// </summary>
internal static class SeaBedFurnisher
{
    private const string Kelp = "kelp", Reef = "reef", SeaGrass = "grass";

    /// <summary>Distances in metres between two plants, between two patches, and over which the kind changes. Divers see about 30 m.</summary>
    private const float Apart = 5.5f, PatchSize = 26, KindSize = 90;

    /// <summary>Depths in metres between which anything grows, and from which there is room for kelp.</summary>
    private const float Shallowest = 1.8f, Deepest = 26, KelpDepth = 5;

    /// <summary>Noise value above which the ground is covered, and how often something grows alone below it.</summary>
    private const float PatchEdge = 0.2f, Loners = 0.06f;

    /// <summary>Distance in metres by which the drawn ground may differ from its height map.</summary>
    private const float MostDoubt = 0.15f;

    /// <summary>Distance in metres between two lost things, and how often one lies there.</summary>
    private const float LostApart = 9, LostShare = 0.3f;

    /// <summary>Depths in metres between which they lie, and the greatest step of the ground beneath them.</summary>
    private const float LostDepth = 2.4f, DeepestLost = 10, LostStep = 0.35f;

    /// <summary>Metres by which they are lowered: there is no pavement, and the mud gives way.</summary>
    private const float SunkenBy = 0.25f;

    /// <summary>Distance in metres between two wrecks, the spots tried for each, and the water that is left above it.</summary>
    private const float WrecksApart = 56, WreckTries = 14, AboveWreck = 0.9f;

    /// <summary>Where weed grows against a wreck, in halves of its width and length.</summary>
    private static readonly Vector3[] OvergrownAt = [new(-1, 0, -0.6f), new(1, 0, 0.2f), new(-0.9f, 0, 0.8f)];

    private static readonly string[] Lost =
        ["dinghy", Kelp, "bicycles", "crate", Reef, "tub", SeaGrass, "reel", "creels", Kelp, "parasol", "postbox", "pot", "swing", "road_sign", SeaGrass];

    public static IEnumerable<Thing> Furnish(BuiltCity city) => Grow(city).Concat(Lose(city)).Concat(Wreck(city));

    private static IEnumerable<Thing> Grow(BuiltCity city)
    {
        const int side = (int)(2 * CityPlan.HalfSide / Apart);
        var random = new Random(side);
        for (int cell = 0; cell < side * side; cell++)
        {
            var push = new Vector2(random.NextSingle(), random.NextSingle());
            var at = (new Vector2(cell % side, cell / side) + push) * Apart - new Vector2(CityPlan.HalfSide);
            bool isAlone = random.NextSingle() < Loners;
            if (!isAlone && Mottle.At(at, PatchSize) < PatchEdge || !IsNatural(city.Ground, at)) continue;
            float depth = -city.Ground.Heights.At(at);
            if (depth is < Shallowest or > Deepest) continue;
            string kind = Mottle.At(at + new Vector2(KindSize), KindSize) switch
            {
                > 0.35f => Reef,
                > -0.45f when depth > KelpDepth => Kelp,
                _ => SeaGrass,
            };
            yield return new Thing(kind, at, 0).Varied(city.Plan.Things[kind]);
        }
    }

    private static IEnumerable<Thing> Lose(BuiltCity city)
    {
        const int side = (int)(2 * CityPlan.HalfSide / LostApart);
        var (random, ground) = (new Random(side), city.Ground);
        for (int cell = 0; cell < side * side; cell++)
        {
            var push = new Vector2(random.NextSingle(), random.NextSingle()) * 0.7f;
            var at = (new Vector2(cell % side, cell / side) + push) * LostApart - new Vector2(CityPlan.HalfSide);
            var (isThere, turn, kind) = (random.NextSingle() < LostShare, random.Next(360), Lost[random.Next(Lost.Length)]);
            if (!isThere || !ground.IsWater(at)) continue;
            float floor = ground.At(at);
            if (-floor is < LostDepth or > DeepestLost || kind == Kelp && -floor < KelpDepth || !IsLevel(ground, at, floor)) continue;
            yield return new(kind, at, turn, Lift: floor - ground.Heights.At(at) - SunkenBy);
        }
    }

    /// <summary>Sinks cars, boats and what else belongs on the bed where swimmers come by, and lets weed grow round them.</summary>
    private static IEnumerable<Thing> Wreck(BuiltCity city)
    {
        const int side = (int)(2 * CityPlan.HalfSide / WrecksApart);
        var (random, ground, sunken) = (new Random(side), city.Ground, 0);
        var wrecks = city.Plan.Things.Where(thing => thing.Value.On == Mount.Bed).ToArray();
        for (int cell = 0; cell < side * side; cell++)
            for (int i = 0; i < WreckTries; i++)
            {
                var push = new Vector2(random.NextSingle(), random.NextSingle()) * 0.7f;
                var at = (new Vector2(cell % side, cell / side) + push) * WrecksApart - new Vector2(CityPlan.HalfSide);
                var (name, kind) = wrecks[sunken % wrecks.Length];
                float floor = ground.At(at), reach = Math.Max(kind.Width, kind.Depth) / 2;
                if (!ground.IsWater(at) || -floor < kind.Height + AboveWreck || -floor > DeepestLost || !IsLevel(ground, at, floor, reach)) continue;
                sunken++;
                var wreck = new Thing(name, at, random.Next(360), Lift: floor - ground.Heights.At(at) - SunkenBy - kind.Roots);
                yield return wreck;
                foreach (var weed in OvergrownAt)
                {
                    var beside = wreck.SpotOf(weed * new Vector3(kind.Width, 0, kind.Depth) / 2);
                    if (IsNatural(ground, beside)) yield return new Thing(SeaGrass, beside, 0).Varied(city.Plan.Things[SeaGrass]);
                }
                break;
            }
    }

    private static bool IsLevel(Ground ground, Vector2 at, float floor, float reach = 2)
    {
        foreach (var way in (ReadOnlySpan<Vector2>)[new(-reach, 0), new(reach, 0), new(0, -reach), new(0, reach)])
            if (!ground.IsWater(at + way) || MathF.Abs(ground.At(at + way) - floor) > LostStep) return false;
        return true;
    }

    /// <summary>
    /// Whether a point lies on the bed of open water. Docks and channels have a bare floor with upright sides, which may cut off the ground
    /// beside them.
    /// </summary>
    private static bool IsNatural(Ground ground, Vector2 at)
    {
        if (!ground.IsWater(at) || ground.Heights.DoubtAt(at) > MostDoubt) return false;
        foreach (var way in (ReadOnlySpan<Vector2>)[new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)])
            if (ground.IsDug(HeightGrid.Nearest(at + way * HeightGrid.Cell))) return false;
        return true;
    }
}
