using Halyard.City.Blocks;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Models the <see cref="Relief"/> of a large wall.</summary>
internal readonly struct ReliefModeller(MeshSketch sketch, HouseWall wall)
{
    private const int FewestRooms = 3, FewestStoreys = 4, RoomsWithStairs = 9, RoomsBesideStairs = 2;

    private static readonly PaintColour Bronze = PaintColour.Parse("#8a6a4c"), StairLight = PaintColour.Parse("#9a6a30"), DarkGlass = PaintColour.Parse("#3f6380");

    private readonly WallShapes shapes = new(sketch, wall.Frame);

    /// <summary>Whether only what is wide enough to be seen from hundreds of metres away is modelled, and without its sides.</summary>
    public bool IsDistant { get; init; }

    private float Low => wall.Building.IsUpperPart ? wall.Building.Floor : wall.FloorOf(1);

    private float High => wall.Building.Top;

    /// <summary>The room that a stair tower takes, at one side so that a name has room on the roof. Null where there is none.</summary>
    public static int? StairRoomOf(HouseWall wall)
    {
        bool hasStairs = wall.Style.Relief == Relief.StairTower && HasRelief(wall) && wall.Rooms >= RoomsWithStairs && wall.Building.RoofHeight == 0;
        return !hasStairs ? null : wall.Lot % 2 == 0 ? RoomsBesideStairs : wall.Rooms - 1 - RoomsBesideStairs;
    }

    public void Add()
    {
        if (!HasRelief(wall)) return;
        bool wasSolid = sketch.IsSolid;
        sketch.IsSolid &= wall.Style.Relief is Relief.Bays or Relief.StairTower;
        switch (wall.Style.Relief)
        {
            case Relief.Fins when !IsDistant: AddFins(); break;
            case Relief.Bays when !IsDistant: AddBays(); break;
            case Relief.Belts: AddBelts(); break;
            case Relief.Piers: AddPiers(); break;
            case Relief.Brickwork: AddStrips(); break;
            case Relief.StairTower: AddStairTower(); break;
        }
        sketch.IsSolid = wasSolid;
    }

    private void AddRib(float left, float right, float low, float high, float front, PaintColour colour, string surface = Surfaces.Paint)
    {
        if (IsDistant) shapes.Panel(left, right, low, high, front, colour, surface);
        else shapes.Block(left, right, low, high, 0, front, colour, surface);
    }

    private static bool HasRelief(HouseWall wall)
        => wall.Rooms >= FewestRooms && wall.Storeys >= FewestStoreys && wall.Use != WallUse.Party && !wall.BearsPicture;

    private void AddFins()
    {
        // Wider apart than they are deep by far, and dark as the panes: from the side the wall is still of glass.
        const int apart = 2;
        const float half = 0.1f, front = 0.28f;
        var colour = wall.Building.Wall.Towards(DarkGlass, 0.7f);
        for (int room = 0; room <= wall.Rooms; room += apart)
        {
            float middle = Math.Clamp(room * wall.RoomWidth, half, wall.Frame.Length - half);
            shapes.Block(middle - half, middle + half, Low, High, 0, front, colour);
        }
    }

    /// <summary>Each bay is two rooms wide and shows the same rooms as the wall behind it.</summary>
    private void AddBays()
    {
        const int rooms = 2, apart = 4;
        const float front = 1.1f;
        int first = wall.Building.IsUpperPart ? 0 : 1, last = wall.Storeys - 1;
        float low = wall.FloorOf(first), high = wall.FloorOf(last);
        var outwards = wall.Frame.Outwards * front;
        var before = new WallShapes(sketch, new(wall.Frame.From + outwards, wall.Frame.To + outwards));
        for (int room = 1; room + rooms < wall.Rooms; room += apart)
        {
            float left = room * wall.RoomWidth, right = left + rooms * wall.RoomWidth;
            int column = wall.FirstColumn + room;
            before.Picture(wall.Building.Facade, wall.Building.Wall, left, right, low, high, wall.InPicture(column, 1), wall.InPicture(column + rooms, 1 + last - first));
            shapes.Sides(left, right, low, high, front, Paints.White);
        }
    }

    private void AddBelts()
    {
        const int apart = 6;
        const float front = 0.5f, height = 1.1f;
        var colour = wall.Building.Wall.Towards(Bronze, 0.45f);
        for (int storey = apart / 2; storey < wall.Storeys - 1; storey += apart)
        {
            float low = wall.FloorOf(storey) - height / 2;
            AddRib(-front, wall.Frame.Length + front, low, low + height, front, colour);
            shapes.Glow(0, wall.Frame.Length, low - 0.2f, low, front, Paints.Amber);
        }
    }

    private void AddPiers()
    {
        const int apart = 2;
        const float half = 0.35f, front = 0.4f;
        for (int room = 0; room <= wall.Rooms; room += apart)
        {
            float middle = Math.Clamp(room * wall.RoomWidth, half, wall.Frame.Length - half);
            AddRib(middle - half, middle + half, Low, High, front, wall.Building.Wall, wall.Style.Plain);
        }
    }

    private void AddStrips()
    {
        const int apart = 2;
        const float half = 0.42f;
        for (int room = apart; room < wall.Rooms; room += apart)
            AddRib(room * wall.RoomWidth - half, room * wall.RoomWidth + half, Low, High, WallShapes.Proud, Paints.Brick, Surfaces.Brick);
    }

    /// <summary>A tower of one room's width in the colour of the house's blinds, with a window on each landing of its stairs.</summary>
    private void AddStairTower()
    {
        const float front = 1.3f, above = 2.8f, halfWindow = 0.4f, window = 1.9f;
        if (StairRoomOf(wall) is not { } room) return;
        float left = room * wall.RoomWidth, right = left + wall.RoomWidth, middle = wall.MiddleOf(room);
        shapes.Block(left, right, Low, High + above, -wall.RoomWidth, front, wall.Building.Tint.Towards(Paints.White, 0.25f));
        for (float landing = Low + 1; landing < High && !IsDistant; landing += Building.Storey)
            shapes.Glow(middle - halfWindow, middle + halfWindow, landing, landing + window, front + WallShapes.Proud, StairLight);
    }
}
