using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Look.Houses;

namespace Halyard.City.Furnishing;

/// <summary>The middle of a building's entrance and the direction out of it.</summary>
internal readonly record struct Door(Vector2 At, Vector2 Outwards, bool HasPorch)
{
    public static IEnumerable<Door> Of(Building building)
    {
        if (building.Form == BuildingForm.Stack || building.IsUpperPart) yield break;
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = new HouseWall(building, i);
            for (int room = 0; room < wall.Rooms; room += wall.FrontageAt(room).Rooms)
                if (wall.FrontageAt(room).Door is >= 0 and var door)
                    yield return new(wall.Frame.From + wall.Frame.Along * wall.MiddleOf(door), wall.Frame.Outwards, wall.Style.Has(Feature.Porch | Feature.Portico));
        }
    }
}
