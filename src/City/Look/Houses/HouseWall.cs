using System.Numerics;
using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

/// <summary>
/// A wall of a building, divided into rooms and storeys. A front's texture shows four rooms across and four storeys, the lowest with the door; every
/// wall gets whole rooms, a little wider or narrower than painted.
/// </summary>
internal readonly struct HouseWall
{
    public const int Columns = 4, DoorColumn = 1;

    /// <summary>Height in metres of the lamp beside a door above its floor, of one above a barn's door over that, and of one above the gate of a shed.</summary>
    private const float DoorLampHeight = 2.4f, AboveBarnDoor = 0.3f, ShedLampHeight = 4.1f;

    /// <summary>Width of a barn's door and its height, as shares of a room and of its ground floor.</summary>
    private const float BarnDoorWidth = 0.93f, BarnDoorHeight = 0.84f;

    /// <summary>Largest height of a doorstep in metres.</summary>
    private const float HighestStep = 0.45f;

    private const float NarrowestRoom = 2, LowestSill = 0.9f, SmallestPicture = 5;
    private const int RoomsOfShop = 2;

    public HouseWall(Building building, int index)
    {
        (Building, Index, Style) = (building, index, FrontStyles.Of(building.Facade));
        Frame = new(building.Corners[index], building.Corners[(index + 1) % building.Corners.Length]);
        Rooms = Frame.Length < NarrowestRoom ? 0 : (int)(Frame.Length / BuildingModeller.Room + 0.62f);
        float tallerFloor = building.IsUpperPart ? 0 : Building.TallerGroundFloor;
        Storeys = Math.Max(1, (int)MathF.Round((building.Top - building.Floor - tallerFloor) / Building.Storey));
        Lot = (building.Seed + index * 37) * 31 & 0xFFFF;
    }

    public Building Building { get; }
    public int Index { get; }
    public FrontStyle Style { get; }
    public WallFrame Frame { get; }

    /// <summary>Number of rooms; 0 where no window fits.</summary>
    public int Rooms { get; }

    public int Storeys { get; }

    /// <summary>Random seed of the wall, the same near and far.</summary>
    public int Lot { get; }

    public WallUse Use => Building.Walls[Index];
    public float RoomWidth => Frame.Length / Rooms;

    /// <summary>The lowest storey that no neighbour hides; <see cref="Storeys"/> if there is none.</summary>
    public int FirstFreeStorey
    {
        get
        {
            int storey = 0;
            while (Use == WallUse.Party && storey < Storeys && FloorOf(storey) + 0.7f < HiddenUpTo) storey++;
            return storey;
        }
    }

    public float HiddenUpTo
        => Use != WallUse.Party ? Building.Bottom : Building.Neighbours.Length > 0 ? Building.Neighbours[Index] : Building.Top;

    /// <summary>Whether the wall bears an advert or a mural, and so has no windows.</summary>
    public bool BearsPicture
        => Building.Gables[Index] && Building.Form == BuildingForm.Row && Style.Has(Feature.GhostSigns | Feature.Murals | Feature.Billboards)
            && Frame.Length > 7 && Building.Top - Math.Max(HiddenUpTo, FloorOf(1)) > SmallestPicture && Lot % 5 < 3
            || Building.Form == BuildingForm.Slab && Style.Has(Feature.Murals) && Frame.Length is > 9 and < 15 && Storeys > 4 && Lot % 3 == 0;

    /// <summary>Texture column of the first room. A wall with few rooms must show the door too.</summary>
    public int FirstColumn => Rooms == 1 ? DoorColumn : Rooms == 2 ? Lot % 2 : Rooms <= Columns ? 0 : Lot % Columns;

    /// <summary>
    /// The part of the picture that a piece of a rounded corner shows. It is too narrow for a window of its own, but those of the whole corner go on from
    /// piece to piece. Null where even the corner has no room for one.
    /// </summary>
    public (HouseWall First, float Left, float Right)? PartOfBend
    {
        get
        {
            int count = Building.Corners.Length, before = 0, after = 0;
            while (before + 1 < count && BendsOn(Index - before, -1)) before++;
            while (before + after + 1 < count && BendsOn(Index + after, 1)) after++;
            float left = 0, length = 0;
            for (int i = -before; i <= after; i++)
            {
                if (i == 0) left = length;
                length += Building.FrameOf((Index + i + count) % count).Length;
            }
            int rooms = Math.Min((int)(length / BuildingModeller.Room + 0.4f), Columns - 1);
            if (rooms == 0) return null;
            // From the column after the door's on there are windows only.
            return (new(Building, (Index - before + count) % count), DoorColumn + 1 + left / length * rooms, DoorColumn + 1 + (left + Frame.Length) / length * rooms);
        }
    }

    public int ColumnOf(int room) => (FirstColumn + room) % Columns;

    public float MiddleOf(int room) => (room + 0.5f) * RoomWidth;

    /// <summary>Size in metres of a barn's door, which covers the one that the picture shows.</summary>
    public Vector2 BarnDoor => new(BarnDoorWidth * RoomWidth, BarnDoorHeight * (FloorOf(1) - Building.Floor));

    /// <summary>Whether its doors have lamps. Those of sheds also light the yard, where people work at night.</summary>
    public bool HasDoorLamps => Use == WallUse.Street || Use == WallUse.Court && Style.Has(Feature.Gates);

    /// <summary>Where the lamp of a door hangs: metres from the wall's left edge, and its height. It is beside the door, or above one as wide as a room.</summary>
    public Vector2 DoorLampOf(Frontage frontage)
        => Style.Has(Feature.BarnDoor) ? new(MiddleOf(frontage.Door), frontage.Floor + BarnDoor.Y + AboveBarnDoor)
            : Style.Has(Feature.Gates) ? new(MiddleOf(frontage.Door), frontage.Floor + ShedLampHeight)
            : new(MiddleOf(frontage.Door) + 1.05f * RoomWidth / BuildingModeller.Room, frontage.Floor + DoorLampHeight);

    /// <summary>Height of a storey's floor. Storey 0 is the ground floor; one more than the highest gives the top of the wall.</summary>
    public float FloorOf(int storey)
    {
        if (storey >= Storeys) return Building.Top;
        if (storey == 0 || Building.IsUpperPart) return float.Lerp(Building.Floor, Building.Top, storey / (float)Storeys);
        return float.Lerp(Building.Floor + BuildingModeller.GroundFloor, Building.Top, (storey - 1f) / (Storeys - 1));
    }

    public float PavementAt(float right)
    {
        float[] heights = Building.Pavement;
        if (heights.Length == 0) return Building.Floor - Building.Doorstep;
        return float.Lerp(heights[Index], heights[(Index + 1) % heights.Length], right / Frame.Length);
    }

    public Frontages Frontages => new(this);

    /// <summary>Whether the ground behind a house on a slope would reach into the windows of a room.</summary>
    public bool IsBuried(int room) => Math.Max(PavementAt(room * RoomWidth), PavementAt((room + 1) * RoomWidth)) > Building.Floor + LowestSill;

    /// <summary>Whether a gate stands before the partition to the left of a room, where the picture has neither door nor window.</summary>
    public bool HasGateAt(int room)
        => Style.Has(Feature.Gates) && Use == WallUse.Court && ColumnOf(room) == Columns - 1 && MathF.Abs(PavementAt(room * RoomWidth) - Building.Floor) < HighestStep;

    /// <summary>The frontage that starts at a room.</summary>
    public Frontage FrontageAt(int room)
    {
        bool sells = Use == WallUse.Street && (Building.HasShops || Style.Has(Feature.CurtainWall));
        if (sells && Rooms - room >= RoomsOfShop)
        {
            float pavement = Math.Max(PavementAt(room * RoomWidth), PavementAt((room + RoomsOfShop) * RoomWidth));
            return new(room, RoomsOfShop, Math.Min(Building.Floor, pavement + Building.Doorstep), room + 1, true);
        }
        if (IsBuried(room)) return new(room, 1, Building.Floor, -1, false);
        int rooms = 1;
        while (room + rooms < Rooms && ColumnOf(room + rooms) != 0 && !IsBuried(room + rooms)) rooms++;
        int door = sells ? room : room + DoorColumn - ColumnOf(room);
        bool hasDoor = door >= room && door < room + rooms && HasDoors && PavementAt(MiddleOf(door)) < Building.Floor + 0.1f;
        float ground = hasDoor ? PavementAt(MiddleOf(door)) : Math.Max(PavementAt(room * RoomWidth), PavementAt((room + rooms) * RoomWidth));
        return new(room, rooms, Building.Floor - ground > HighestStep ? ground + Building.Doorstep : Building.Floor, hasDoor ? door : -1, false);
    }

    /// <summary>
    /// Texture column that a room of the ground floor shows. Without a door the rooms after it take its place; the picture has three in a row.
    /// </summary>
    public int ColumnOnGround(Frontage frontage, int room)
    {
        int off = room - frontage.FirstRoom, column = ColumnOf(frontage.FirstRoom);
        if (frontage.Door >= 0) return DoorColumn - (frontage.Door - room);
        if (column > DoorColumn) return column + off;
        return frontage.Rooms < Columns ? DoorColumn + 1 + off : off == 0 ? 0 : DoorColumn + off;
    }

    /// <summary>Texture coordinates of a position on the wall. Whole repetitions look the same, but other windows are lit.</summary>
    public Vector2 InPicture(float column, float storey) => new(Lot % 16 + column / Columns, 1 - Lot / 16 % 16 - storey / Columns);

    /// <summary>Whether the wall before or after another one is a further piece of the same rounded corner.</summary>
    private bool BendsOn(int wall, int step)
    {
        const float leastCosine = 0.75f;
        int count = Building.Corners.Length, next = (wall + step + count) % count;
        var frame = Building.FrameOf(next);
        return Building.Walls[next] == Use && frame.Length < NarrowestRoom
            && Vector2.Dot(frame.Along, Building.FrameOf((wall + count) % count).Along) > leastCosine;
    }

    private bool HasDoors
        => !Style.Has(Feature.CurtainWall) && (Use == WallUse.Street || Use == WallUse.Court && Building.Form != BuildingForm.House);
}
