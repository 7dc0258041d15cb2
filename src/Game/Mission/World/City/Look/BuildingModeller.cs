/*
 * Turns a Building into walls and a roof in the shared MeshSketch. AddBody sends container stacks
 * their own way; for other forms it goes round the outline, where RoomsOf divides each wall into
 * rooms and AddStoreys lays the front's picture on it in bands, and then closes the top with a
 * pitched or flat roof. FrameOf, StoreysOf and RoomsOf are also used by BuildingTrimmer, so a
 * change to them moves painted windows and trimmings together.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>
/// Puts house fronts on buildings. A front's picture shows four rooms across and four storeys, the lowest with the door. Every wall gets
/// whole rooms, a little wider or narrower than painted; what is left over stays plain.
/// </summary>
internal sealed class BuildingModeller(MeshSketch sketch)
{
    public const float Room = 3.2f, GroundFloor = Building.Storey + Building.TallerGroundFloor;

    /// <summary>
    /// Floats, so that dividing rooms and storeys by them keeps the fraction.
    /// </summary>
    private const float RoomsInPicture = 4, StoreysInPicture = 4, ShopsInPicture = 8;
    private const float Parapet = 0.7f, ParapetWidth = 0.25f;

    /// <summary>Fronts that look the same in every storey.</summary>
    private static readonly HashSet<string> WithoutGroundFloor = ["glass", "steel"];

    /// <summary>Walls and roofs, as one sees them from far away.</summary>
    public void AddBody(Building building)
    {
        // What is sketched until the flag is cleared counts as solid. It is left off at the end,
        // so that thin trimmings added later are not solid unless they ask for it.
        sketch.IsSolid = true;
        if (building.Form == BuildingForm.Stack) AddContainers(building);
        else
        {
            for (int i = 0; i < building.Corners.Length; i++) AddWall(building, i);
            if (building.RoofHeight > 0) AddPitchedRoof(building);
            else AddFlatRoof(building);
        }
        sketch.IsSolid = false;
    }

    /// <summary>
    /// Wall i runs from corner i to the next, and the remainder leads the last wall back to corner
    /// 0. Building.Walls uses the same numbers.
    /// </summary>
    public static WallFrame FrameOf(Building building, int wall)
        => new(building.Corners[wall], building.Corners[(wall + 1) % building.Corners.Length]);

    public static int StoreysOf(Building building)
    {
        // Shafts and crowns have no taller ground floor, so their whole height is shared out in
        // equal storeys.
        float tallerFloor = building.Form is BuildingForm.Shaft or BuildingForm.Crown ? 0 : Building.TallerGroundFloor;
        return Math.Max(1, (int)MathF.Round((building.Top - building.Floor - tallerFloor) / Building.Storey));
    }

    /// <summary>How many rooms a wall holds, how wide each is, and how much plain wall stays at either end. None where no window fits.</summary>
    public static (int Count, float Width, float Margin) RoomsOf(WallFrame wall)
    {
        // A count of 0 tells AddWall to leave the wall plain, and makes loops over rooms do
        // nothing.
        if (wall.Length < 2.3f) return default;
        // A wall of 10 gives 3 rooms of 3.33 and no margin. One of 4.5 gives 1 room, held to 3.6,
        // with 0.45 plain at either end.
        int count = Math.Max(1, (int)MathF.Round(wall.Length / Room));
        float width = Math.Clamp(wall.Length / count, 2.7f, 3.6f);
        // The lower limit can make the rooms too wide together: a wall of 5 has 2 rooms raised to
        // 2.7, which need 5.4, so they go back to 2.5.
        if (width * count > wall.Length) width = wall.Length / count;
        return (count, width, (wall.Length - count * width) / 2);
    }

    /// <summary>The same colour for a house's plain walls and for the painted ones between its windows.</summary>
    private static string PlainSurfaceOf(Building building) => building.Facade is "works" ? Surfaces.Brick : Surfaces.Render;

    /// <summary>Nobody spends plaster on a wall that only neighbours see, and those may be low.</summary>
    private static Vector4 SideColourOf(Building building) => building.Wall.Towards(new(0.66f, 0.43f, 0.34f), 0.45f).Light;

    private void AddWall(Building building, int i)
    {
        var wall = FrameOf(building, i);
        if (wall.Length < 0.05f) return;
        var colour = building.Wall.Light;
        // Where the ground falls away below the floor, masonry fills the wall down to Bottom. It
        // comes before the returns below, so party walls get it too.
        if (building.Bottom < building.Floor - 0.05f) AddPlain(Surfaces.Masonry, new Colour(0.78f, 0.75f, 0.7f).Light, wall, 0, wall.Length, building.Bottom, building.Floor);
        var (count, width, margin) = RoomsOf(wall);
        if (building.Walls[i] == WallUse.Party)
        {
            AddPlain(Surfaces.Brick, SideColourOf(building), wall, 0, wall.Length, building.Floor, building.Top);
            return;
        }
        if (count == 0)
        {
            AddPlain(PlainSurfaceOf(building), colour, wall, 0, wall.Length, building.Floor, building.Top);
            return;
        }
        if (margin > 0.02f)
        {
            AddPlain(PlainSurfaceOf(building), colour, wall, 0, margin, building.Floor, building.Top);
            AddPlain(PlainSurfaceOf(building), colour, wall, wall.Length - margin, wall.Length, building.Floor, building.Top);
        }
        float right = margin + count * width;
        // Each wall starts at another column of the picture, yet the same one every time.
        // BuildingTrimmer.AddBalconies repeats this sum to find the painted column behind a
        // balcony, so the two must stay alike.
        int first = building.Seed + i;
        if (building.Form is BuildingForm.Shaft or BuildingForm.Crown)
        {
            // One picture band covers the full height, starting from the picture's lowest storey.
            AddRooms(building.Facade, colour, wall, margin, right, first, count, building.Floor, building.Top, 0, StoreysOf(building));
            return;
        }
        AddStoreys(building, i, wall, margin, right, first, count);
    }

    private void AddStoreys(Building building, int i, WallFrame wall, float left, float right, int first, int rooms)
    {
        var colour = building.Wall.Light;
        int storeys = StoreysOf(building);
        // A building lower than one ground floor ends its first band at its top.
        float low = Math.Min(building.Floor + GroundFloor, building.Top);
        // Only street walls get shops; other walls show a door. DoorIn makes sure of that on
        // narrow walls: with 2 or 3 rooms it starts at column 0 or 1, so column 1, the door, is
        // always among them. From 4 rooms on, any start includes it.
        if (building.HasShops && building.Walls[i] == WallUse.Street) AddShops(wall, left, right, first, rooms, building.Floor, low);
        else AddRooms(building.Facade, colour, wall, left, right, DoorIn(rooms, first), rooms, building.Floor, low, 0, 1);
        if (WithoutGroundFloor.Contains(building.Facade))
        {
            // One band for all upper storeys, running past the picture's edge so that it repeats.
            if (storeys > 1) AddRooms(building.Facade, colour, wall, left, right, first, rooms, low, building.Top, 1, storeys - 1);
            return;
        }
        // The upper three storeys of the picture repeat.
        for (int storey = 1; storey < storeys; storey += 3)
        {
            int count = Math.Min(3, storeys - storey);
            // The last band ends exactly at the top and takes up what StoreysOf rounded away. With
            // 6 storeys the bands hold 1 to 3 and 4 to 5, and the second is stretched or squeezed
            // to fit.
            float high = storey + count == storeys ? building.Top : low + count * Building.Storey;
            AddRooms(building.Facade, colour, wall, left, right, first, rooms, low, high, 1, count);
            low = high;
        }
    }

    /// <summary>The second room of the picture has the door; a wall with few rooms must show it too.</summary>
    private static int DoorIn(int rooms, int chance) => rooms == 1 ? 1 : rooms < 4 ? 1 - chance % Math.Min(rooms, 2) : chance;

    private void AddRooms(string facade, Vector4 colour, WallFrame wall, float left, float right, int firstRoom, int rooms, float low, float high, int storey, int storeys)
    {
        // Whole pictures further on it looks the same, but other windows are lit.
        float u = (firstRoom & 63) / RoomsInPicture, v = 1 - storey / StoreysInPicture - MathF.Floor(low / 10);
        // Up the wall v falls: storey 1 with 3 storeys runs from 0.75 to 0, less a whole number
        // that grows with the height. The mask by 63 keeps u small without changing the column, as
        // 64 is a multiple of 4: room 70 becomes 6, and both are column 2.
        AddPicture(facade, colour, wall, left, right, low, high, new(u, v), new(u + rooms / RoomsInPicture, v - storeys / StoreysInPicture));
    }

    private void AddShops(WallFrame wall, float left, float right, int first, int rooms, float low, float high)
    {
        // The remainder is taken in whole rooms before the division: a first room of 13 gives 5,
        // so u starts at 0.625.
        float u = first % (int)ShopsInPicture / ShopsInPicture;
        AddPicture(Surfaces.Shop, Vector4.One, wall, left, right, low, high, new(u, 1), new(u + rooms / ShopsInPicture, 0));
    }

    /// <summary>
    /// Unlike Plate, Face gets no direction, so keep the order of the corners, and keep the picture
    /// points in that same order.
    /// </summary>
    private void AddPicture(string surface, Vector4 colour, WallFrame wall, float left, float right, float low, float high, Vector2 lowLeft, Vector2 upRight)
        => sketch.Face(surface, colour,
            [wall.At(left, low), wall.At(left, high), wall.At(right, high), wall.At(right, low)],
            [lowLeft, new(lowLeft.X, upRight.Y), upRight, new(upRight.X, lowLeft.Y)]);

    private void AddPlain(string surface, Vector4 colour, WallFrame wall, float left, float right, float low, float high)
        => sketch.Plate(surface, colour, [wall.At(left, low), wall.At(left, high), wall.At(right, high), wall.At(right, low)], wall.Normal);

    private void AddPitchedRoof(Building building)
    {
        var tiles = building.Tint.Light;
        // The gables of a row stand on the walls between neighbours, those of a cottage on its fronts.
        var (gable, gableColour) = building.Form == BuildingForm.Row
            ? (Surfaces.Brick, SideColourOf(building)) : (PlainSurfaceOf(building), building.Wall.Light);
        foreach (var face in RoofShape.Over(building))
        {
            if (face.IsGable)
            {
                sketch.Plate(gable, gableColour, face.Corners, new(face.Along.Y, 0, -face.Along.X));
                continue;
            }
            // Straight up is not the slope's exact normal; it only tells which side is the outer
            // one.
            sketch.Plate(Surfaces.Tiles, tiles, face.Corners, Vector3.UnitY);
        }
    }

    /// <summary>A floor to walk on behind a low wall.</summary>
    private void AddFlatRoof(Building building)
    {
        var corners = building.Corners;
        Span<Vector3> floor = stackalloc Vector3[corners.Length];
        for (int i = 0; i < corners.Length; i++) floor[i] = new(corners[i].X, building.Top, corners[i].Y);
        AddLid(Surfaces.FlatRoof, building.Tint.Towards(new(0.55f, 0.55f, 0.53f), 0.6f).Light, corners, building.Top);
        // Back houses get the bare lid without a parapet.
        if (building.Form is BuildingForm.BackHouse) return;
        var colour = building.Wall.Light;
        for (int i = 0; i < corners.Length; i++)
        {
            var wall = FrameOf(building, i);
            if (wall.Length < 0.6f) continue;
            float low = building.Top, high = building.Top + Parapet;
            AddPlain(PlainSurfaceOf(building), colour, wall, 0, wall.Length, low, high);
            // The third argument of At goes outwards, so a negative one reaches in over the roof.
            // The parapet has an outer face, this top and an inner face.
            sketch.Plate(Surfaces.Paint, colour,
                [wall.At(0, high), wall.At(0, high, -ParapetWidth), wall.At(wall.Length, high, -ParapetWidth), wall.At(wall.Length, high)], Vector3.UnitY);
            sketch.Plate(PlainSurfaceOf(building), colour,
                [wall.At(0, low, -ParapetWidth), wall.At(0, high, -ParapetWidth), wall.At(wall.Length, high, -ParapetWidth), wall.At(wall.Length, low, -ParapetWidth)], -wall.Normal);
        }
    }

    /// <summary>Covers any outline, also one with inward corners.</summary>
    private void AddLid(string surface, Vector4 colour, Vector2[] corners, float height)
    {
        // The cutter gives triangles as corner numbers. A simple fan from one corner would also
        // cover the notch of an L-shaped house.
        foreach (var (a, b, c) in EarCutter.Cut(corners))
            sketch.Plate(surface, colour, [Raise(corners[a]), Raise(corners[b]), Raise(corners[c])], Vector3.UnitY);

        Vector3 Raise(Vector2 point) => new(point.X, height, point.Y);
    }

    private void AddContainers(Building stack)
    {
        const float height = 2.6f, length = 12.2f;
        var colour = stack.Wall.Light;
        // Levels are whole, so containers are stretched a little to fill the stack: a height of
        // 7.5 gives 3 levels of 2.5.
        int levels = Math.Max(1, (int)MathF.Round((stack.Top - stack.Floor) / height));
        for (int i = 0; i < 4; i++)
        {
            var wall = FrameOf(stack, i);
            // The picture shows one container and repeats: once per level upwards, and by length
            // along the wall, so a wall of 24.4 shows two. The loop expects a stack with four
            // corners.
            AddPicture(Surfaces.Container, colour, wall, 0, wall.Length, stack.Floor, stack.Top, new(0, levels), new(wall.Length / length, 0));
            AddPlain(Surfaces.Paint, new(0.1f, 0.1f, 0.1f, 1), wall, 0, wall.Length, stack.Bottom, stack.Floor);
        }
        AddLid(Surfaces.Paint, stack.Wall.Darker(0.9f).Light, stack.Corners, stack.Top);
    }
}
