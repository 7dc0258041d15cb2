using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>Says whose name hangs above a shop: that of the plan's shop at this spot, else any business of the city.</summary>
internal sealed class ShopSigns
{
    private const float NearestDoor = 14;

    private readonly List<(Vector2 At, int Sign)> known = [];

    public ShopSigns(CityPlan plan)
    {
        Count = plan.Shops.Length;
        foreach (var place in plan.Places)
        {
            // "Oakum & Daughters, Trade Counter" is a branch.
            int sign = Array.FindIndex(plan.Shops, shop => place.Name.Split(',')[0] == shop.Name);
            if (sign >= 0) known.Add((place.At, sign));
        }
    }

    public int Count { get; }

    public int At(Vector2 door, int chance)
    {
        foreach (var (at, sign) in known)
            if (Vector2.Distance(at, door) < NearestDoor) return sign;
        return chance % Count;
    }
}
