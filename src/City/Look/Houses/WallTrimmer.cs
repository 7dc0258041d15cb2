/*
 * Adds the parts that stand out from one wall of a house, on top of its flat picture. Trim is the
 * way in: it settles from the wall's use, the building's form and the style's features which parts
 * apply, adds some itself and hands others to the trimmers for fittings, gates, shops and doors.
 * Positions are measured along the wall, up and out, and WallShapes turns them into world space.
 * Upper storeys draw from the random source that the whole house shares, while the ground floor
 * has one seeded by the wall, so the order and number of draws upstairs affect whatever draws from
 * the house later.
 */
using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Look.Houses;

/// <summary>Models the relief of a wall: cornices, sills, flower boxes, doorsteps, drainpipes and buttresses.</summary>
internal readonly struct WallTrimmer(Trimming house, HouseWall wall)
{
    /// <summary>Number of storeys that have sills; higher up, nobody misses them.</summary>
    private const int StoreysWithSills = 6;

    /// <summary>Greatest depth in metres of the cornice of a house in a yard.</summary>
    private const float BackCornice = 0.26f;

    private static readonly PaintColour[] Blooms = [Paints.Red, PaintColour.Parse("#e878a0"), PaintColour.Parse("#f0c840"), Paints.White];

    private readonly WallShapes shapes = new(house.Sketch, wall.Frame);
    private readonly FrontStyle style = wall.Style;
    private readonly Building building = wall.Building;

    public void Trim()
    {
        // The cornice comes before the early returns, since upper parts and walls without rooms
        // get one too. A gable below a pitched roof has no level edge to carry it.
        if (wall.Use != WallUse.Party && !(building.Gables[wall.Index] && building.RoofHeight > 0)) AddCornice();
        if (building.IsUpperPart) return;
        var fittings = new WallFittings(house, wall);
        // A wall without rooms is a short bend between two others. It must leave here, as the
        // steps below reckon in rooms.
        if (wall.Rooms == 0)
        {
            AddBand();
            fittings.TrimBend();
            return;
        }
        // Fittings come before the test for a picture, because a blind wall still gets its row of
        // bills.
        fittings.Trim();
        if (wall.BearsPicture) return;
        // Towards a court the painted sills will do.
        if (style.Has(Feature.Sills) && (wall.Use == WallUse.Street || building.StandsAlone)) AddWindowTrims();
        if (wall.Use == WallUse.Party) return;
        if (style.Relief == Relief.Brickwork) AddBrickwork();
        AddGroundFloorTrims();
        if (style.Has(Feature.Drainpipes) && wall.Rooms > 1) AddDrainpipe();
        if (style.Has(Feature.Buttresses)) AddButtresses();
        if (style.Has(Feature.Pilasters)) AddPilasters();
        if (style.Has(Feature.Gates)) new GateTrimmer(house, wall).Trim();
        AddBand();
        foreach (var frontage in wall.Frontages)
        {
            // A shop takes precedence over a door; a negative Door means that the frontage has
            // none.
            if (frontage.IsShop) new ShopTrimmer(house, wall).Trim(frontage);
            else if (frontage.Door >= 0) new DoorTrimmer(house, wall).Trim(frontage);
        }
    }

    /// <summary>Adds a cornice. A detached house has eaves instead.</summary>
    private void AddCornice()
    {
        float depth = building.Form == BuildingForm.BackHouse ? MathF.Min(style.Cornice, BackCornice) : style.Cornice, top = building.Top;
        if (depth == 0 || building.HasEaves) return;
        // The left end lies at the corner with the wall's own index and the right end at the next,
        // which wraps round to 0 after the last wall.
        float left = -Overhang(wall.Index, depth), right = wall.Frame.Length + Overhang((wall.Index + 1) % building.Corners.Length, depth);
        // Two cornices that meet at a corner lie in each other.
        top += wall.Index % 2 * 0.01f;
        shapes.Corbel(left, right, top - depth * 0.7f, top + 0.03f, depth, style.Trim);
        if (style.Has(Feature.Drainpipes)) shapes.Block(left, right, top - 0.07f, top + 0.08f, depth - 0.1f, depth + 0.03f, Paints.Lead);
        var neon = building.Seed % 3 == 0 ? Paints.Amber : Paints.Teal;
        if (style.Has(Feature.Neon)) shapes.Glow(left, right, top - 0.06f, top + 0.08f, depth + 0.02f, neon);
    }

    /// <summary>How far a ledge extends past a corner: it goes round an outer one where the next wall has one too.</summary>
    private float Overhang(int corner, float depth)
    {
        int before = (corner + building.Corners.Length - 1) % building.Corners.Length;
        if (building.Walls[before] == WallUse.Party || building.Walls[corner] == WallUse.Party) return 0;
        Vector2 coming = building.FrameOf(before).Along, going = building.FrameOf(corner).Along;
        // The signed angle between the two walls: zero where they run straight on, negative at an
        // inner corner.
        float turn = MathF.Atan2(Lines.Cross(coming, going), Vector2.Dot(coming, going));
        // The clamp leaves straight and inner corners without an overhang and caps sharp ones. A
        // right angle gives tan 45° = 1, so a ledge 0.4 deep extends by 0.2; at 45° it extends by
        // about 0.08.
        return depth * Math.Clamp(MathF.Tan(turn / 2), 0, 1) * 0.5f;
    }

    /// <summary>Adds a ledge above the ground floor, which goes round the corners of a street.</summary>
    private void AddBand()
    {
        if (wall.Storeys < 2 || wall.Use != WallUse.Street || !style.Has(Feature.Sills)) return;
        float height = wall.FloorOf(1);
        shapes.Corbel(0, wall.Frame.Length, height - 0.08f, height + 0.14f, 0.14f, style.Trim);
    }

    private void AddWindowTrims()
    {
        // Styles give their windows for a room of standard width. Left and Width are scaled to
        // this wall's rooms, or the sills would slide away from the windows in the picture;
        // heights upstairs need no scaling.
        float stretch = wall.RoomWidth / BuildingModeller.Room;
        // The chance is drawn only if the first two tests hold, but a bloom is picked in any case.
        // Reordering these shifts the house's later random details.
        bool hasFlowers = style.Has(Feature.FlowerBoxes) && wall.Use == WallUse.Street && house.Chance(0.6f);
        var bloom = house.Pick(Blooms);
        // Storey 0 is left to AddGroundFloorTrims. The upper limit is exclusive, so storey 5 is
        // the last with sills.
        for (int storey = Math.Max(1, wall.FirstFreeStorey); storey < Math.Min(wall.Storeys, StoreysWithSills); storey++)
            for (int room = 0; room < wall.Rooms; room++)
                foreach (var window in style.Windows)
                {
                    float left = room * wall.RoomWidth + window.Left * stretch, right = left + window.Width * stretch;
                    float low = wall.FloorOf(storey) + window.Low;
                    if (hasFlowers && storey < 3 && house.Chance(0.5f)) AddFlowerBox(left, right, low, bloom, house.Random);
                    else shapes.Corbel(left - 0.1f, right + 0.1f, low - 0.16f, low, 0.13f, style.Trim);
                    if (style.Has(Feature.Hoods) && wall.Use == WallUse.Street)
                        shapes.Corbel(left - 0.26f, right + 0.26f, low + window.Height + 0.1f, low + window.Height + 0.32f, 0.2f, style.Trim);
                }
    }

    /// <summary>
    /// Adds sills and flower boxes to the windows beside which people walk, but not where a shop or the door is. The picture of a room is drawn out to the
    /// height of the ground floor.
    /// </summary>
    private void AddGroundFloorTrims()
    {
        if (style.Has(Feature.CurtainWall) || building.Form is BuildingForm.Stack or BuildingForm.Shed) return;
        // The ground floor may be higher than a standard storey, and its picture is stretched to
        // match. If it is half as high again, high is 1.5 and a window's Low of 0.8 becomes 1.2.
        float wide = wall.RoomWidth / BuildingModeller.Room, high = (wall.FloorOf(1) - building.Floor) / Building.Storey;
        // Others' details must not change with these.
        var chance = new Random(wall.Lot + 1);
        var bloom = Blooms[chance.Next(Blooms.Length)];
        foreach (var frontage in wall.Frontages)
            for (int room = frontage.FirstRoom; room < frontage.FirstRoom + frontage.Rooms; room++)
                foreach (var window in style.Windows)
                {
                    // Skipped rooms draw no number, so turning one into a shop changes which of
                    // the later windows get flowers.
                    if (frontage.IsShop || room == frontage.Door || wall.IsBuried(room)) continue;
                    float left = room * wall.RoomWidth + window.Left * wide, low = frontage.Floor + window.Low * high;
                    if (chance.Next(2) == 0) AddFlowerBox(left, left + window.Width * wide, low, bloom, chance);
                    else shapes.Corbel(left - 0.1f, left + window.Width * wide + 0.1f, low - 0.14f, low, 0.13f, style.Trim);
                }
    }

    /// <summary>Covers the ground floor with bricks up to a ledge, but for shops, the windows with a white rim, and the bay of each door.</summary>
    private void AddBrickwork()
    {
        const float rim = 0.1f, plinth = 0.55f, ledge = 0.12f;
        float wide = wall.RoomWidth / BuildingModeller.Room, high = (wall.FloorOf(1) - building.Floor) / Building.Storey;
        foreach (var frontage in wall.Frontages)
            for (int room = frontage.FirstRoom; room < frontage.FirstRoom + frontage.Rooms; room++)
            {
                if (frontage.IsShop || room == frontage.Door || wall.IsBuried(room)) continue;
                float left = room * wall.RoomWidth, right = left + wall.RoomWidth, low = frontage.Floor + plinth, top = wall.FloorOf(1);
                // Brickwork needs a style with at least one window, as the opening is cut round
                // the first.
                var window = style.Windows[0];
                // The opening is a rim larger than the window on all sides. At scale 1, a window
                // with Left 1 and Width 1.2 gives an opening from 0.9 to 2.3.
                float from = left + window.Left * wide - rim, to = from + window.Width * wide + 2 * rim;
                float sill = frontage.Floor + window.Low * high - rim, head = sill + window.Height * high + 2 * rim;
                // Four panels surround the opening: left, right, below and above. They share a
                // plane, so they must meet without overlapping.
                LayBricks(left, from, low, top);
                LayBricks(to, right, low, top);
                LayBricks(from, to, low, sill);
                LayBricks(from, to, head, top);
                shapes.Corbel(left, right, top - ledge, top + ledge, ledge, style.Trim);
            }
    }

    /// <summary>
    /// The bricks lie 0.015 metres out, behind the bills (0.03) and the dark ground of the ivy
    /// (0.02) that WallFittings puts on the same wall.
    /// </summary>
    private void LayBricks(float left, float right, float low, float high)
        => shapes.Panel(left, right, low, high, WallShapes.Proud / 4, Paints.Brick, Surfaces.Brick);

    /// <summary>
    /// Fills a box with three rows of leaves: upright ones at the back, lower ones in front and
    /// some that hang over the edge. The caller passes its own random source, so that boxes on the
    /// ground floor leave the house's sequence alone.
    /// </summary>
    private void AddFlowerBox(float left, float right, float sill, PaintColour bloom, Random chance)
    {
        const float step = 0.15f, front = 0.22f, rim = 0.05f, height = 0.17f;
        shapes.Corbel(left, right, sill - 0.2f, sill - rim, front - 0.02f, Paints.ShipGreen);
        shapes.Block(left - 0.02f, right + 0.02f, sill - rim, sill, 0, front, Paints.ShipGreen.Darker(1.25f));
        // Behind the leaves it is dark.
        shapes.Face(Paints.Leaf.Darker(0.5f), WallShapes.Out,
            [new(left, sill, front - 0.02f), new(left + 0.05f, sill + height, 0.08f), new(right - 0.05f, sill + height, 0.08f), new(right, sill, front - 0.02f)]);
        // Starting half a step in keeps the plants centred between the ends. A box 1.2 metres wide
        // gets 8 places, so 24 leaves and on average 6 blooms.
        for (float along = left + step / 2; along < right; along += step)
        {
            shapes.Leaf(new(along + Between(-0.05f, 0.05f), sill + Between(0.1f, 0.2f), 0.12f), Between(-0.5f, 0.5f), 0.13f, Between(0.75f, 1.25f));
            shapes.Leaf(new(along + Between(-0.05f, 0.05f), sill + Between(0.03f, 0.09f), 0.2f), Between(-0.9f, 0.9f), 0.12f, Between(0.75f, 1.25f));
            shapes.Leaf(new(along + Between(-0.05f, 0.05f), sill - Between(0.03f, 0.08f), front + 0.03f), MathF.PI + Between(-0.5f, 0.5f), 0.1f, Between(0.75f, 1.25f));
            if (chance.Next(4) > 0) AddBloom(new(along, sill + Between(0, 0.22f), front + 0.04f), Between(0.045f, 0.06f), bloom);
        }

        float Between(float least, float most) => float.Lerp(least, most, chance.NextSingle());
    }

    /// <summary>A flower: two squares across each other look like its petals.</summary>
    private void AddBloom(Vector3 middle, float size, PaintColour colour)
    {
        // Both vectors are half diagonals of a square. Below they are turned by 45° and, with 0.7
        // for one over the root of two, keep nearly the same length.
        Vector3 side = WallShapes.Across * size, up = WallShapes.Up * size, behind = WallShapes.Out * 0.012f;
        shapes.Face(colour, WallShapes.Out, [middle - side, middle + up, middle + side, middle - up]);
        (side, up) = ((side + up) * 0.7f, (up - side) * 0.7f);
        // The second square lies 1.2 centimetres further back, since two in one plane would
        // flicker.
        middle -= behind;
        shapes.Face(colour.Darker(0.82f), WallShapes.Out, [middle - side, middle + up, middle + side, middle - up]);
    }

    private void AddDrainpipe()
    {
        const float half = 0.05f;
        // The pipe stands at one end or the other by the parity of the lot, within the 0.65 metres
        // that WallFittings keeps free at corners.
        float at = wall.Lot % 2 == 0 ? 0.16f : wall.Frame.Length - 0.16f;
        var colour = style.Has(Feature.Porch) ? Paints.White : Paints.Iron;
        shapes.Block(at - half, at + half, wall.PavementAt(at) - 0.1f, building.Top - 0.3f, 0, 0.15f, colour);
        shapes.Corbel(at - 0.14f, at + 0.14f, building.Top - 0.8f, building.Top - 0.3f, 0.32f, colour);
    }

    private void AddPilasters()
    {
        const float wide = 0.5f, front = 0.14f, foot = 0.5f;
        foreach (float left in (ReadOnlySpan<float>)[0, wall.Frame.Length - wide])
        {
            shapes.Block(left, left + wide, building.Bottom, building.Top, 0, front, style.Trim);
            // The foot stands 0.08 further out than the shaft, so their fronts don't coincide
            // where both cover the same height.
            shapes.Block(left, left + wide, building.Bottom, building.Floor + foot, 0, front + 0.08f, style.Trim);
            shapes.Corbel(left - 0.08f, left + wide + 0.08f, building.Top - 0.75f, building.Top - 0.45f, front + 0.12f, style.Trim);
        }
    }

    private void AddButtresses()
    {
        const float half = 0.3f;
        // Buttresses stand at every second partition, from the left. Four rooms give 0, 2 and 4,
        // with the outer two moved in by half their width; five rooms leave the right end bare.
        // The clamp throws if the wall is shorter than 0.6 metres.
        for (int room = 0; room <= wall.Rooms; room += 2)
        {
            float at = Math.Clamp(room * wall.RoomWidth, half, wall.Frame.Length - half);
            // The sketch is shared, so the flag is raised only for the masonry and lowered again
            // before the pinnacle.
            house.Sketch.IsSolid = true;
            shapes.Block(at - half, at + half, building.Bottom, wall.FloorOf(1) + 1, 0, 0.8f, building.Wall, style.Plain);
            // The upper part rises above the roof, where its back can be seen: starting behind the
            // wall makes Block add a back face.
            shapes.Block(at - half, at + half, wall.FloorOf(1) + 1, building.Top + 0.9f, -0.15f, 0.45f, building.Wall, style.Plain);
            house.Sketch.IsSolid = false;
            // An offset of 0.15 is the middle between -0.15 and 0.45, so the pinnacle stands
            // centred on the upper part.
            var foot = wall.Frame.At(at, building.Top + 0.9f, 0.15f);
            Bodies.Beam(house.Sketch, Surfaces.Paint, style.Trim.Light, foot, foot + new Vector3(0, 1.6f, 0), 0.55f, 0);
        }
    }
}
