using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Look.Houses;

namespace Halyard.City.Furnishing;

/// <summary>The middle of a building's entrance and the direction out of it.</summary>
/// <param name="IsInYard">Whether it opens on a court, where there is room to keep the way to it clear.</param>
internal readonly record struct Door(Vector2 At, Vector2 Outwards, bool HasPorch, bool IsInYard)
{
    /// <summary>Clearance in metres to each side of an entrance, and before it.</summary>
    private static readonly Vector2 BeforeDoor = new(0.95f, 1.1f), BeforePorch = new(3.4f, 2.9f), BeforeYardDoor = new(1.2f, 3.2f);

    /// <summary>The ground that its steps, its porch and whoever comes out need.</summary>
    public Footprint Room => new(At, Outwards, HasPorch ? BeforePorch : IsInYard ? BeforeYardDoor : BeforeDoor);

    public static IEnumerable<Door> Of(Building building)
    {
        if (building.Form == BuildingForm.Stack || building.IsUpperPart) yield break;
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = new HouseWall(building, i);
            for (int room = 0; room < wall.Rooms; room += wall.FrontageAt(room).Rooms)
                if (wall.FrontageAt(room).Door is >= 0 and var door)
                    yield return new(wall.Frame.From + wall.Frame.Along * wall.MiddleOf(door), wall.Frame.Outwards, wall.Style.Has(Feature.Porch | Feature.Portico),
                        wall.Use == WallUse.Court && building.Form is BuildingForm.Row or BuildingForm.BackHouse);
        }
    }
}
