using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Look.Houses;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>
/// Finds the shop behind a frontage: that of the plan's place at this spot, else a branch of a business that suits the house, as far from its next
/// branch as can be.
/// </summary>
public sealed class ShopSigns
{
    /// <summary>Distance in metres from a place of the plan within which the nearest shop becomes its own.</summary>
    private const float FarthestDoor = 25;

    /// <summary>Step through the list of trades: a prime larger than any such list, so that a row of shops goes through all of it.</summary>
    private const int TradeStep = 17;

    /// <summary>Distance in metres from which on nobody minds that a business has two branches.</summary>
    private const float FarApart = 70;

    /// <summary>First of the rows for vehicles in the picture of rooms.</summary>
    private const int VehicleRows = 16;

    private readonly ShopPlan[] shops;

    /// <summary>The shops of a city by their doors. Houses that stand nowhere yet have none.</summary>
    private readonly Dictionary<Vector2, int> settled = [];

    private readonly int[][] branchesOfTrade;

    /// <summary>Assigns first the plan's named shops and then branches to frontages of the buildings, if any are given.</summary>
    public ShopSigns(CityPlan plan, IEnumerable<Building>? buildings = null)
    {
        shops = plan.Shops;
        branchesOfTrade = [.. Enum.GetValues<Trade>().Select(BranchesOf)];
        (HouseWall Wall, Frontage Frontage)[] fronts = [.. Frontages.ShopsOf(buildings ?? [])];
        Vector2[] doors = Array.ConvertAll(fronts, shop => DoorOf(shop.Wall, shop.Frontage));
        foreach (var place in plan.Places.Where(place => doors.Length > 0 && plan.ShopAt(place) >= 0))
        {
            var door = doors.MinBy(door => Vector2.Distance(door, place.At));
            if (Vector2.Distance(door, place.At) < FarthestDoor) settled[door] = plan.ShopAt(place);
        }
        var branches = settled.ToLookup(shop => shop.Value, shop => shop.Key);
        List<Vector2>[] places = [.. shops.Select((_, shop) => branches[shop].ToList())];
        foreach (var ((wall, frontage), door) in fronts.Zip(doors))
        {
            if (settled.ContainsKey(door) || IsLobby(wall, frontage)) continue;
            var suitable = SuitableFor(wall, frontage);
            // Every theatre has its own ticket office.
            int shop = shops[suitable.First()].Trade == Trade.Foyer ? suitable.First() : suitable.MaxBy(shop => AwayFromNext(shop, door));
            settled[door] = shop;
            places[shop].Add(door);
        }

        float AwayFromNext(int shop, Vector2 door) => places[shop].Aggregate(FarApart, (least, other) => Math.Min(least, Vector2.Distance(other, door)));
    }

    public ShopPlan this[int number] => shops[number];

    /// <summary>Row of the picture of rooms that shows a shop from inside: that of its trade, and for every maker of cars but the first one of his own.</summary>
    public int RoomOf(int number)
    {
        int maker = shops[number].Trade == Trade.Cars ? Array.IndexOf(branchesOfTrade[(int)Trade.Cars], number) : 0;
        return maker > 0 ? VehicleRows + maker - 1 : (int)shops[number].Trade;
    }

    /// <summary>Index of the shop, or null for the lobby of an office.</summary>
    internal int? At(HouseWall wall, Frontage frontage)
    {
        if (settled.TryGetValue(DoorOf(wall, frontage), out int shop)) return shop;
        return IsLobby(wall, frontage) ? null : SuitableFor(wall, frontage).First();
    }

    private static bool IsLobby(HouseWall wall, Frontage frontage)
        => wall.Style.Has(Feature.CurtainWall) && (!wall.Building.HasShops || frontage.FirstRoom / frontage.Rooms % 4 == 2);

    /// <summary>The businesses of the trades that suit a house. Each frontage begins with another one.</summary>
    private IEnumerable<int> SuitableFor(HouseWall wall, Frontage frontage)
    {
        var trades = wall.Style.Trades;
        int along = frontage.FirstRoom / frontage.Rooms;
        for (int i = 0; i < trades.Length; i++)
        {
            var branches = branchesOfTrade[(int)trades[(wall.Lot + (along + i) * TradeStep) % trades.Length]];
            for (int k = 0; k < branches.Length; k++) yield return branches[(wall.Lot / trades.Length + along + k) % branches.Length];
        }
    }

    private static Vector2 DoorOf(HouseWall wall, Frontage frontage) => wall.Frame.From + wall.Frame.Along * wall.MiddleOf(frontage.Door);

    private int[] BranchesOf(Trade trade) => [.. Enumerable.Range(0, shops.Length).Where(i => shops[i].Trade == trade && shops[i].HasBranches)];
}
