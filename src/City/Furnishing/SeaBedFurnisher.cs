using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Plan;

namespace Halyard.City.Furnishing;

/// <summary>Grows kelp, sea grass and reefs in patches on the bed of the sea and of lakes. All of it can be swum through.</summary>
internal static class SeaBedFurnisher
{
    private const string Kelp = "kelp", Reef = "reef", SeaGrass = "grass";

    /// <summary>Distances in metres between two plants, and between two patches.</summary>
    private const float Apart = 6, PatchSize = 52, KindSize = 170;

    /// <summary>Depths in metres between which anything grows, and from which there is room for kelp.</summary>
    private const float Shallowest = 1.8f, Deepest = 26, KelpDepth = 5;

    /// <summary>Noise value above which the ground is covered.</summary>
    private const float PatchEdge = 0.05f;

    public static IEnumerable<Thing> Furnish(BuiltCity city)
    {
        const int side = (int)(2 * CityPlan.HalfSide / Apart);
        var random = new Random(side);
        for (int cell = 0; cell < side * side; cell++)
        {
            var push = new Vector2(random.NextSingle(), random.NextSingle());
            var at = (new Vector2(cell % side, cell / side) + push) * Apart - new Vector2(CityPlan.HalfSide);
            // Docks and channels have an artificial floor of bare stone.
            if (!city.Ground.IsWater(at) || city.Ground.IsDug(HeightGrid.Nearest(at)) || Mottle.At(at, PatchSize) < PatchEdge) continue;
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
}
