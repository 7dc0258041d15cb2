using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Divides a tower above its podium into tiers, each set back from the one below.</summary>
internal static class TowerTiers
{
    /// <summary>Setback and length of the cut corners in metres, and least area of a tier in square metres.</summary>
    private const float SetBack = 2.6f, CutCorner = 4.5f, SmallestTier = 110;

    private const int MostSetBacks = 3, FewestFloors = 5;

    /// <summary>The tiers from the lowest up; the last is the crown.</summary>
    public static IEnumerable<(Area Outline, int Floors, BuildingForm Form)> Of(Area shaft, int floors, Random random)
    {
        var tier = random.Next(3) == 0 && !shaft.IsEmpty ? WithCutCorners(shaft) : shaft;
        for (int setBacks = random.Next(1, MostSetBacks + 1); setBacks > 0 && floors >= FewestFloors; setBacks--)
        {
            var next = tier.Grow(-SetBack, Corners.Mitred);
            if (next.Size < SmallestTier) break;
            int own = floors * 2 / 3;
            yield return (tier, own, BuildingForm.Shaft);
            (tier, floors) = (next, floors - own);
        }
        yield return (tier, floors, BuildingForm.Crown);
    }

    private static Area WithCutCorners(Area shaft)
    {
        var corners = shaft.Outline;
        var points = new List<Vector2>();
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 from = corners[i], to = corners[(i + 1) % corners.Length];
            float share = Math.Min(CutCorner / Vector2.Distance(from, to), 0.3f);
            points.AddRange(Vector2.Lerp(from, to, share), Vector2.Lerp(to, from, share));
        }
        return Area.Of(points).Shared(shaft);
    }
}
