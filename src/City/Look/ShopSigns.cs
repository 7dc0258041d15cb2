using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Look.Houses;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>Finds the shop behind a frontage: that of the plan's place at this spot, else a branch of a business that suits the house.</summary>
public sealed class ShopSigns
{
    /// <summary>Distance in metres from a place of the plan within which the nearest shop becomes its own.</summary>
    private const float FarthestDoor = 25;

    /// <summary>Step through the list of trades: a prime larger than any such list, so that a row of shops goes through all of it.</summary>
    private const int TradeStep = 17;

    private readonly ShopPlan[] shops;
    private readonly Dictionary<Vector2, int> named = [];
    private readonly int[][] branchesOfTrade;

    /// <summary>Assigns the plan's named shops to frontages of the buildings, if any are given.</summary>
    public ShopSigns(CityPlan plan, IEnumerable<Building>? buildings = null)
    {
        shops = plan.Shops;
        branchesOfTrade = [.. Enum.GetValues<Trade>().Select(BranchesOf)];
        Vector2[] doors = [.. Frontages.ShopsOf(buildings ?? []).Select(shop => DoorOf(shop.Wall, shop.Frontage))];
        foreach (var place in plan.Places.Where(place => doors.Length > 0 && plan.ShopAt(place) >= 0))
        {
            var door = doors.MinBy(door => Vector2.Distance(door, place.At));
            if (Vector2.Distance(door, place.At) < FarthestDoor) named[door] = plan.ShopAt(place);
        }
    }

    public ShopPlan this[int number] => shops[number];

    /// <summary>Index of the shop, or null for the lobby of an office.</summary>
    internal int? At(HouseWall wall, Frontage frontage)
    {
        if (named.TryGetValue(DoorOf(wall, frontage), out int shop)) return shop;
        int along = frontage.FirstRoom / frontage.Rooms;
        if (wall.Style.Has(Feature.CurtainWall) && (!wall.Building.HasShops || along % 4 == 2)) return null;
        var trades = wall.Style.Trades;
        var branches = branchesOfTrade[(int)trades[(wall.Lot + along * TradeStep) % trades.Length]];
        return branches[(wall.Lot / trades.Length + along) % branches.Length];
    }

    private static Vector2 DoorOf(HouseWall wall, Frontage frontage) => wall.Frame.From + wall.Frame.Along * wall.MiddleOf(frontage.Door);

    private int[] BranchesOf(Trade trade) => [.. Enumerable.Range(0, shops.Length).Where(i => shops[i].Trade == trade && shops[i].HasBranches)];
}
