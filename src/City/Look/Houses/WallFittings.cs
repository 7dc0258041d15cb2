using Halyard.City.Blocks;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>
/// Models what gathers on the lower part of a wall, between its doors and windows: bills, meter boxes, air vents and ivy. A blind wall gets a row of
/// bills.
/// </summary>
internal readonly struct WallFittings(Trimming house, HouseWall wall)
{
    /// <summary>Width in metres of a bill, and how high its middle hangs above the pavement.</summary>
    private const float BillWidth = 0.66f, BillHeight = 1.75f;

    /// <summary>Width in metres of a bill between the iron ring beside a door and the next shutter.</summary>
    private const float NarrowBill = 0.46f;

    /// <summary>Step through the list of bills from one place on a wall to the next.</summary>
    private const int BillStep = 5;

    /// <summary>Distance in metres that fittings keep from the corners of a house, where its drainpipe is.</summary>
    private const float FromCorner = 0.65f;

    private static readonly PaintColour[] Boxes = [Paints.Zinc, Paints.ShipGreen, Paints.Cream];

    private readonly WallShapes shapes = new(house.Sketch, wall.Frame);

    private enum Fitting { None, Bill, Meter, Vent, Ivy }

    public void Trim()
    {
        if (wall.Use == WallUse.Party || wall.Building.Form == BuildingForm.Stack || wall.Style.Has(Feature.CurtainWall)) return;
        // Others' details must not change with these.
        var chance = new Random(wall.Lot);
        if (wall.BearsPicture)
        {
            if (!new BlindWallTrimmer(house, wall).HasCreeper) AddRowOfBills(chance);
            return;
        }
        foreach (var frontage in wall.Frontages)
            for (int room = frontage.FirstRoom; room < frontage.FirstRoom + frontage.Rooms && !frontage.IsShop; room++)
                if ((room > 0 || wall.Rooms == 1) && !wall.HasGateAt(room))
                    Add(Choose(chance), wall.Rooms == 1 ? FromCorner : room * wall.RoomWidth + AsideOfRing(frontage, room), chance);
    }

    /// <summary>Covers a rounded corner that is too small for windows with bills and ivy.</summary>
    public void TrimBend()
    {
        const float narrowest = 0.5f, wide = 1.2f;
        float length = wall.Frame.Length;
        if (wall.Use != WallUse.Street || wall.Building.Form != BuildingForm.Row || length < narrowest || wall.PartOfBend != null) return;
        float pavement = wall.PavementAt(length / 2);
        var chance = new Random(wall.Lot);
        if (length > wide && chance.Next(2) > 0) AddIvy(length / 2, pavement, chance);
        else if (chance.Next(4) > 0) AddBill(length / 2, pavement, chance, Math.Min(BillWidth, length - 0.04f));
    }

    /// <summary>How far in metres to the right of the partition before a room there is space beside the iron ring that the picture shows by its door.</summary>
    private float AsideOfRing(Frontage frontage, int room)
    {
        const float besideDoor = 0.12f;
        return wall.Style.Has(Feature.MooringRings) && wall.ColumnOnGround(frontage, room) % HouseWall.Columns == HouseWall.DoorColumn ? -besideDoor : 0;
    }

    private Fitting Choose(Random chance)
    {
        int lot = chance.Next(12);
        // Nobody pastes bills on a house in its own garden.
        if (wall.Building.Form == BuildingForm.House) return lot == 0 ? Fitting.Ivy : lot == 1 ? Fitting.Meter : Fitting.None;
        return lot switch { < 4 => Fitting.Bill, < 6 => Fitting.Meter, < 8 => Fitting.Vent, 8 => Fitting.Ivy, _ => Fitting.None };
    }

    private void Add(Fitting fitting, float at, Random chance)
    {
        if (at < FromCorner || at > wall.Frame.Length - FromCorner) return;
        float pavement = wall.PavementAt(at);
        switch (fitting)
        {
            case Fitting.Bill: AddBill(at, pavement, chance, wall.Style.Has(Feature.MooringRings) ? NarrowBill : BillWidth); break;
            case Fitting.Meter: AddMeter(at, pavement, Boxes[chance.Next(Boxes.Length)]); break;
            case Fitting.Vent: AddVent(at, pavement); break;
            case Fitting.Ivy: AddIvy(at, pavement, chance); break;
        }
    }

    private void AddRowOfBills(Random chance)
    {
        const float apart = BillWidth + 0.05f;
        int most = (int)((wall.Frame.Length - 2 * FromCorner) / apart), count = Math.Min(most, chance.Next(3, 9));
        float first = FromCorner + apart / 2 + chance.Next(most - count + 1) * apart;
        for (int i = 0; i < count; i++) AddBill(first + i * apart, wall.PavementAt(first + i * apart), chance);
        if (count < most) AddMeter(wall.Frame.Length - FromCorner, wall.PavementAt(wall.Frame.Length - FromCorner), Paints.Zinc);
    }

    private void AddBill(float at, float pavement, Random chance, float width = BillWidth)
    {
        float height = pavement + BillHeight + (chance.NextSingle() - 0.5f) * 0.1f;
        // In steps along the wall, so that no two neighbours are the same.
        Poster.Bill(wall.Lot + BillStep * (int)(at / BillWidth)).Hang(house.Sketch, wall.Frame.At(at, height, WallShapes.Proud / 2), wall.Frame.Normal, width);
    }

    /// <summary>A meter box with its pipe out of the pavement.</summary>
    private void AddMeter(float at, float pavement, PaintColour colour)
    {
        const float half = 0.22f, low = 0.85f, high = 1.5f, front = 0.16f;
        shapes.Block(at - half, at + half, pavement + low, pavement + high, 0, front, colour);
        shapes.Panel(at - half + 0.05f, at + half - 0.05f, pavement + high - 0.24f, pavement + high - 0.06f, front + 0.01f, Paints.Iron);
        shapes.Block(at - 0.03f, at + 0.03f, pavement - 0.1f, pavement + low, 0, 0.07f, Paints.Lead);
    }

    private void AddVent(float at, float pavement)
    {
        const float half = 0.3f, low = 0.18f, high = 0.5f, bar = 0.025f;
        shapes.Corbel(at - half - 0.06f, at + half + 0.06f, pavement + high, pavement + high + 0.08f, 0.1f, Paints.Stone);
        shapes.Panel(at - half, at + half, pavement + low, pavement + high, 0.02f, Paints.Iron);
        for (float off = -half + 0.06f; off < half; off += 0.12f)
            shapes.Panel(at + off - bar, at + off + bar, pavement + low, pavement + high, 0.05f, Paints.Lead);
    }

    /// <summary>Ivy that climbs a pier and spreads below the windows of the next storey.</summary>
    private void AddIvy(float at, float pavement, Random chance)
    {
        const float step = 0.017f, stem = 0.13f;
        float top = wall.Storeys > 1 ? wall.FloorOf(1) + 0.3f : wall.Building.Top - 0.5f, spread = 1 + 1.6f * chance.NextSingle();
        // Between the leaves it is dark.
        for (float height = pavement; height < top; height += 2 * stem)
            shapes.Panel(at - stem * (0.7f + 0.5f * chance.NextSingle()), at + stem * (0.7f + 0.5f * chance.NextSingle()), height, MathF.Min(top, height + 2 * stem),
                WallShapes.Proud / 3, Paints.Leaf.Darker(0.45f));
        for (float height = pavement; height < top; height += step) AddLeaf(at, 0.15f + 0.2f * chance.NextSingle(), height, chance);
        for (float off = -spread; off < spread; off += step) AddLeaf(at + off, 0.1f, top - 0.5f * chance.NextSingle() * (1 - MathF.Abs(off) / spread), chance);
    }

    /// <summary>A leaf that lies close to the wall and hangs down.</summary>
    private void AddLeaf(float at, float astray, float height, Random chance)
    {
        at = Math.Clamp(at + (chance.NextSingle() * 2 - 1) * astray, 0.2f, wall.Frame.Length - 0.2f);
        float lean = MathF.PI + 2.6f * (chance.NextSingle() - 0.5f), size = 0.07f + 0.045f * chance.NextSingle(), shade = 0.7f + 0.5f * chance.NextSingle();
        shapes.Leaf(new(at, height, 0.045f + 0.03f * chance.NextSingle()), lean, size, shade);
    }
}
