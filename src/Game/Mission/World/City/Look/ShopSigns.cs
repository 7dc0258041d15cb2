using System.Numerics;
using Halyard.Game.Mission.World.City.Look.Houses;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>Says whose shop lies behind a front: that of the plan's place at this spot, else a branch of a business that suits the house.</summary>
internal sealed class ShopSigns
{
    private const float NearestDoor = 11;

    /// <summary>A prime larger than any list of trades is long, so that a row of shops goes through all of it.</summary>
    private const int TradeStep = 17;

    private readonly ShopPlan[] shops;
    private readonly List<(Vector2 At, int Shop)> known = [];
    private readonly int[][] branchesOfTrade;

    public ShopSigns(CityPlan plan)
    {
        shops = plan.Shops;
        branchesOfTrade = [.. Enum.GetValues<Trade>().Select(BranchesOf)];
        foreach (var place in plan.Places)
            if (plan.ShopAt(place) is >= 0 and var shop) known.Add((place.At, shop));
    }

    public ShopPlan this[int number] => shops[number];

    /// <summary>None for the lobby of an office.</summary>
    public int? At(HouseWall wall, Frontage frontage)
    {
        var door = wall.Frame.From + wall.Frame.Along * wall.MiddleOf(frontage.Door);
        foreach (var (at, shop) in known)
            if (Vector2.Distance(at, door) < NearestDoor) return shop;
        int along = frontage.FirstRoom / frontage.Rooms;
        if (wall.Style.Has(Feature.CurtainWall) && (!wall.Building.HasShops || along % 4 == 2)) return null;
        var trades = wall.Style.Trades;
        var branches = branchesOfTrade[(int)trades[(wall.Lot + along * TradeStep) % trades.Length]];
        return branches[(wall.Lot / trades.Length + along) % branches.Length];
    }

    private int[] BranchesOf(Trade trade) => [.. Enumerable.Range(0, shops.Length).Where(i => shops[i].Trade == trade && shops[i].HasBranches)];
}
