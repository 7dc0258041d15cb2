using Halyard.City.Blocks;
using Halyard.City.Look.Houses;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>Models walls and roofs as seen from far away: flat faces with textures of house fronts.</summary>
public sealed class BuildingModeller(MeshSketch sketch, ShopSigns signs)
{
    public const float Room = 3.2f, GroundFloor = Building.Storey + Building.TallerGroundFloor;

    private const int UpperStoreysInPicture = 3, ShopsInPicture = 4;

    /// <summary>Fraction of a room's width at either edge in which no texture has a window.</summary>
    private const float Pier = 0.1f;

    /// <summary>Brightness of a house's wall where it meets the pavement.</summary>
    private const float FootShade = 0.8f;

    /// <summary>By how many metres the stone foot of a wall stands out of a slope that buries its windows.</summary>
    private const float AboveSlope = 0.35f;

    /// <summary>Whether the model will only be seen from hundreds of metres away.</summary>
    public bool IsDistant { get; init; }

    public void AddBody(Building building)
    {
        sketch.IsSolid = true;
        if (building.HasFronts)
        {
            for (int i = 0; i < building.Corners.Length; i++) AddWall(new(building, i));
            CornerTurret.On(building)?.Add(sketch, IsDistant);
            new RoofModeller(sketch, building) { IsDistant = IsDistant }.Add();
        }
        else AddContainers(building);
        sketch.IsSolid = false;
        if (building.Form == BuildingForm.Crown) new TowerCrown(sketch, signs, building).Add();
    }

    /// <summary>Material of gables and party walls.</summary>
    public static (string Surface, PaintColour Colour) SideOf(Building building)
    {
        var style = FrontStyles.Of(building.Facade);
        return style.HasBrickSides ? (Surfaces.Brick, Paints.Brick.Towards(building.Wall, 0.1f)) : (style.Plain, building.Wall);
    }

    private WallShapes ShapesOn(HouseWall wall) => new(sketch, wall.Frame);

    private void AddWall(HouseWall wall)
    {
        var building = wall.Building;
        if (wall.Frame.Length < 0.05f) return;
        int first = wall.BearsPicture ? wall.Storeys : wall.FirstFreeStorey;
        if (first > 0)
        {
            var (surface, colour) = SideOf(building);
            ShapesOn(wall).Panel(0, wall.Frame.Length, building.Bottom, wall.FloorOf(first), 0, colour, surface);
        }
        else if (wall.Rooms == 0 || building.IsUpperPart)
        {
            AddPlinth(wall, 0, wall.Frame.Length, building.Floor);
            AddStoreys(wall, 0, 1, building.IsUpperPart ? 1 : 0);
        }
        else AddGroundFloor(wall);
        // The upper three storeys of the picture repeat.
        int step = wall.Style.Has(Feature.CurtainWall) ? wall.Storeys : UpperStoreysInPicture;
        for (int storey = 1; storey < wall.Storeys; storey += step)
        {
            int from = Math.Max(storey, first), to = Math.Min(storey + step, wall.Storeys);
            // A whole picture up for each repeat, so that other rooms are lit.
            if (from < to) AddStoreys(wall, from, to, from + (storey - 1) / UpperStoreysInPicture);
        }
        new ReliefModeller(sketch, wall) { IsDistant = IsDistant }.Add();
    }

    private void AddStoreys(HouseWall wall, int from, int to, int inPicture)
    {
        var (first, left, right) = wall.Rooms > 0 ? (wall, wall.FirstColumn, wall.FirstColumn + wall.Rooms) : wall.PartOfBend ?? (wall, -Pier, Pier);
        ShapesOn(wall).Picture(wall.Building.Facade, wall.Building.Wall, 0, wall.Frame.Length, wall.FloorOf(from), wall.FloorOf(to),
            first.InPicture(left, inPicture), first.InPicture(right, inPicture + to - from));
    }

    private void AddGroundFloor(HouseWall wall)
    {
        float height = wall.FloorOf(1) - wall.Building.Floor;
        foreach (var frontage in wall.Frontages)
        {
            float left = frontage.FirstRoom * wall.RoomWidth, right = left + frontage.Rooms * wall.RoomWidth;
            if (!frontage.IsShop && wall.IsBuried(frontage.FirstRoom))
            {
                float slope = Math.Max(wall.PavementAt(left), wall.PavementAt(right)), foot = Math.Min(slope + AboveSlope, wall.FloorOf(1));
                AddPlinth(wall, left, right, foot);
                ShapesOn(wall).Panel(left, right, foot, wall.FloorOf(1), 0, wall.Building.Wall, wall.Style.Plain);
                continue;
            }
            AddPlinth(wall, left, right, frontage.Floor);
            if (frontage.IsShop) AddShop(wall, frontage, left, right, height);
            else AddHome(wall, frontage, height);
            AddMezzanine(wall, frontage, frontage.Floor + height);
        }
    }

    private void AddPlinth(HouseWall wall, float left, float right, float floor)
    {
        if (wall.Building.Bottom < floor - 0.01f)
            ShapesOn(wall).Panel(left, right, wall.Building.Bottom, floor, 0, Paints.Stone, Surfaces.Masonry);
    }

    private void AddHome(HouseWall wall, Frontage frontage, float height)
    {
        int first = frontage.FirstRoom, end = first + frontage.Rooms, column = wall.ColumnOnGround(frontage, first);
        bool skipsDoor = end - first > 1 && wall.ColumnOnGround(frontage, first + 1) != column + 1;
        if (skipsDoor) AddRooms(wall, first++, 1, column, frontage.Floor, frontage.Floor + height, 0);
        AddRooms(wall, first, end - first, wall.ColumnOnGround(frontage, first), frontage.Floor, frontage.Floor + height, 0);
    }

    /// <summary>Fills the wall between a lowered ground floor and the storeys, where the street falls away.</summary>
    private void AddMezzanine(HouseWall wall, Frontage frontage, float low)
    {
        const float lowestStorey = 2.3f;
        float gap = wall.FloorOf(1) - low, left = frontage.FirstRoom * wall.RoomWidth;
        int storeys = Math.Min(UpperStoreysInPicture, (int)((gap - lowestStorey + Building.Storey) / Building.Storey));
        if (storeys > 0) AddRooms(wall, frontage.FirstRoom, frontage.Rooms, wall.ColumnOf(frontage.FirstRoom), low, low + gap, 1, storeys);
        else if (gap > 0.01f)
            ShapesOn(wall).Panel(left, left + frontage.Rooms * wall.RoomWidth, low, low + gap, 0, wall.Building.Wall, wall.Style.Plain);
    }

    private void AddRooms(HouseWall wall, int firstRoom, int rooms, int column, float low, float high, int storey, int storeys = 1)
    {
        column += firstRoom * HouseWall.Columns;
        ShapesOn(wall).Picture(wall.Building.Facade, wall.Building.Wall, firstRoom * wall.RoomWidth, (firstRoom + rooms) * wall.RoomWidth,
            low, high, wall.InPicture(column, storey), wall.InPicture(column + rooms, storey + storeys), storey == 0 ? FootShade : 1);
    }

    /// <summary>Adds a shop window. The texture repeats vertically; how often tells the shader which room lies behind the glass.</summary>
    private void AddShop(HouseWall wall, Frontage frontage, float left, float right, float height)
    {
        const float inside = 0.002f;
        int? number = signs.At(wall, frontage);
        var shop = number is { } known ? signs[known] : null;
        var fronts = wall.Style.ShopFronts;
        int front = (int)(shop == null ? ShopFront.Lobby : fronts[(wall.Lot + frontage.FirstRoom / 2) % fronts.Length]);
        int room = number is { } seller ? signs.RoomOf(seller) : (int)Trade.Lobby;
        ShapesOn(wall).Picture(Surfaces.Shop, shop?.Board ?? Paints.White, left, right, frontage.Floor, frontage.Floor + height,
            new((front + inside) / ShopsInPicture, room + 1 - inside), new((front + 1 - inside) / ShopsInPicture, room + inside));
    }

    private void AddContainers(Building stack)
    {
        const float length = 12.2f;
        int levels = ContainerTrimmer.LevelsOf(stack);
        for (int i = 0; i < stack.Corners.Length; i++)
        {
            var wall = stack.FrameOf(i);
            var shapes = new WallShapes(sketch, wall);
            for (int level = 0; level < levels; level++)
            {
                float low = stack.Floor + level * ContainerTrimmer.Height;
                shapes.Picture(Surfaces.Container, ContainerTrimmer.PaintOf(stack, level), 0, wall.Length, low, low + ContainerTrimmer.Height,
                    new(0, 1), new(wall.Length / length, 0));
            }
            shapes.Panel(0, wall.Length, stack.Bottom, stack.Floor, 0, Paints.Iron);
        }
        RoofModeller.AddLid(sketch, Surfaces.Sheets, ContainerTrimmer.PaintOf(stack, levels - 1), stack.Corners, stack.Top);
    }
}
