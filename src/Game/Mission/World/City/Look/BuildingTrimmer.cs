/*
 * Adds the parts that stand out from a building's walls and roof to the shared MeshSketch. Trim
 * stores the house, a random source seeded from it and its trim colour in fields, then goes round
 * the walls that are not party walls and ends with the roof; the helpers read those fields. Wall
 * frames, rooms and storeys come from BuildingModeller, so that trimmings meet the painted fronts.
 * The random numbers are drawn in a fixed order, so an extra draw changes all later choices for
 * that house.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>What gives a house depth when one stands before it: cornices, balconies, shop boards, awnings, dormers, chimneys, and life on its roof.</summary>
internal sealed class BuildingTrimmer(MeshSketch sketch, ShopSigns signs)
{
    /// <summary>
    /// Fronts with a shallow cornice and no ledge above the ground floor.
    /// </summary>
    private static readonly HashSet<string> Smooth = ["glass", "steel", "shed", "boards", "panels", "villa"];
    /// <summary>
    /// Only these fronts get dormers, and only on a pitched roof that is high enough.
    /// </summary>
    private static readonly HashSet<string> WithDormers = ["sash", "bay", "shutters", "hotel", "theatre"];

    private static readonly Colour Stone = Colour.Parse("#ece5d6"), Iron = Colour.Parse("#3a4148"), Zinc = Colour.Parse("#a9adb0"), Wood = Colour.Parse("#7c5236");
    private static readonly Colour[] Awnings =
        [Colour.Parse("#c2473a"), Colour.Parse("#2f6f73"), Colour.Parse("#e0a030"), Colour.Parse("#35507a"), Colour.Parse("#4d7a3c")];

    /// <summary>The signal flags of the dockers' balconies, as in the picture of their walls.</summary>
    private static readonly Colour[] Flags = [Colour.Parse("#d9503f"), Colour.Parse("#2f6fb0"), Colour.Parse("#e8b53a"), Colour.Parse("#3f8f7a")];

    /// <summary>
    /// The house in work. Trim sets this and the two fields below before any helper runs, so one
    /// trimmer can do only one house at a time.
    /// </summary>
    private Building building = null!;
    private Random random = new(0);
    private Vector4 trim;

    public void Trim(Building house)
    {
        // Containers have no cornices, shops or roof life.
        if (house.Form == BuildingForm.Stack) return;
        (building, random) = (house, new(house.Seed));
        trim = house.Wall.Towards(Stone, 0.7f).Light;
        // Party walls are skipped, since anything standing out from them would reach into the
        // neighbour.
        for (int i = 0; i < house.Corners.Length; i++)
            if (house.Walls[i] != WallUse.Party) TrimWall(i);
        if (house.RoofHeight > 0) TrimPitchedRoof();
        else TrimFlatRoof();
    }

    private void TrimWall(int i)
    {
        var wall = BuildingModeller.FrameOf(building, i);
        if (wall.Length < 1.5f) return;
        bool isStreet = building.Walls[i] == WallUse.Street;
        // Under a pitched roof the ledge serves as deep eaves that end just above the wall top. On
        // a flat roof it is a cornice that rises 0.22 in front of the parapet.
        if (building.RoofHeight > 0) AddLedge(i, building.Top - 0.14f, building.Top + 0.04f, 0.38f, trim);
        else if (building.Form != BuildingForm.BackHouse) AddLedge(i, building.Top - 0.1f, building.Top + 0.22f, Smooth.Contains(building.Facade) ? 0.08f : 0.32f, trim);
        // The rest belongs to a ground floor and its storeys, which these forms do not show.
        if (building.Form is BuildingForm.Shaft or BuildingForm.Crown or BuildingForm.BackHouse) return;
        float ground = building.Floor + BuildingModeller.GroundFloor;
        // Left out where less than 1 of wall remains above, as it would crowd the cornice.
        if (!Smooth.Contains(building.Facade) && ground < building.Top - 1) AddLedge(i, ground - 0.12f, ground + 0.08f, 0.14f, trim);
        if (isStreet && building.HasShops) AddShopFronts(i, wall);
        if (wall.Length < 5) return;
        if (building.Facade == "hotel") AddBalconies(i, wall, isFlagged: false);
        else if (building.Facade == "panels") AddBalconies(i, wall, isFlagged: true);
    }

    /// <summary>A band along a wall. It goes round outer corners where the next wall has one too.</summary>
    private void AddLedge(int i, float low, float high, float depth, Vector4 colour)
    {
        var wall = BuildingModeller.FrameOf(building, i);
        // Both walls at an outer corner run on by the ledge's depth, so their bands meet without a
        // notch: at depth 0.32 a free wall's band reaches from -0.32 to its length plus 0.32.
        float left = -CornerOverhang(i, depth), right = wall.Length + CornerOverhang((i + 1) % building.Corners.Length, depth);
        Vector3 up = Vector3.UnitY, along = new(wall.Along.X, 0, wall.Along.Y);
        // Front, top, underside and both ends; the back lies against the wall and is left out.
        Plate([wall.At(left, low, depth), wall.At(left, high, depth), wall.At(right, high, depth), wall.At(right, low, depth)], wall.Normal);
        Plate([wall.At(left, high, depth), wall.At(left, high), wall.At(right, high), wall.At(right, high, depth)], up);
        Plate([wall.At(left, low, depth), wall.At(left, low), wall.At(right, low), wall.At(right, low, depth)], -up);
        Plate([wall.At(left, low), wall.At(left, high), wall.At(left, high, depth), wall.At(left, low, depth)], -along);
        Plate([wall.At(right, low), wall.At(right, high), wall.At(right, high, depth), wall.At(right, low, depth)], along);

        void Plate(ReadOnlySpan<Vector3> corners, Vector3 towards) => sketch.Plate(Surfaces.Paint, colour, corners, towards);
    }

    private float CornerOverhang(int corner, float depth)
    {
        // The corner lies between this wall and the one that starts at it. Adding the length first
        // keeps the remainder from going below 0 at corner 0.
        int before = (corner + building.Corners.Length - 1) % building.Corners.Length;
        bool endsAtNeighbour = building.Walls[before] == WallUse.Party || building.Walls[corner] == WallUse.Party;
        // For directions of length 1 this is the sine of the turn, so 0.2 is about 11.5 degrees.
        // Flatter corners and inward ones, where it is negative, get no overhang.
        float turn = Lines.Cross(BuildingModeller.FrameOf(building, before).Along, BuildingModeller.FrameOf(building, corner).Along);
        return !endsAtNeighbour && turn > 0.2f ? depth : 0;
    }

    /// <summary>Each shop takes two rooms: a board with its name, and often an awning.</summary>
    private void AddShopFronts(int i, WallFrame wall)
    {
        var (rooms, width, margin) = BuildingModeller.RoomsOf(wall);
        for (int room = 0; room < rooms; room += 2)
        {
            // With an odd number the last shop has one room: 5 rooms make shops of 2, 2 and 1.
            int taken = Math.Min(2, rooms - room);
            float left = margin + room * width, right = left + taken * width, middle = (left + right) / 2;
            var door = wall.At(middle, 0);
            // The place along the street and a random number choose the sign. Board and hanging
            // sign share the result, so they belong to the same shop.
            int sign = signs.At(new(door.X, door.Z), random.Next(1000));
            // Two rooms of 3.2 would allow 5.63, so the board is held to 5.4; a single room gives
            // 2.82.
            AddBoard(wall, middle, Math.Min(5.4f, (right - left) * 0.88f), building.Floor + 3.02f, sign);
            // Three shops in five get an awning. It stops 0.25 short of either edge, which leaves
            // 0.5 between neighbours.
            if (random.Next(5) < 3) AddAwning(wall, left + 0.25f, right - 0.25f, building.Floor + 2.95f, Awnings[random.Next(Awnings.Length)]);
            if (random.Next(3) == 0) AddHangingSign(wall, right - 0.4f, building.Floor + 3.3f, sign);
        }
    }

    private void AddBoard(WallFrame wall, float middle, float width, float low, int sign)
    {
        const float depth = 0.12f;
        var board = Poster.Board(sign);
        // The height follows from the width, so that the board keeps its proportions. Its lower
        // edge stays where the caller put it.
        float left = middle - width / 2, right = middle + width / 2, high = low + board.HeightAt(width);
        board.Hang(sketch, wall.At(middle, (low + high) / 2, depth), wall.Normal, width);
        // The board hangs clear of the wall; this strip and the next close the gap above and
        // below.
        sketch.Plate(Surfaces.Paint, Iron.Light, [wall.At(left, high), wall.At(left, high, depth), wall.At(right, high, depth), wall.At(right, high)], Vector3.UnitY);
        sketch.Plate(Surfaces.Paint, Iron.Light, [wall.At(left, low), wall.At(left, low, depth), wall.At(right, low, depth), wall.At(right, low)], -Vector3.UnitY);
    }

    /// <summary>Read by those who walk along the street.</summary>
    private void AddHangingSign(WallFrame wall, float at, float low, int sign)
    {
        const float to = 0.95f, high = 0.7f;
        // The middle lies 0.6 from the wall, so a sign 0.7 wide reaches from 0.25 to 0.95.
        Vector3 along = new(wall.Along.X, 0, wall.Along.Y), middle = wall.At(at, low + high / 2, to - high / 2);
        // Hung twice in the same place, facing each way along the street, so that it can be read
        // from both sides.
        Poster.Emblem(sign).Hang(sketch, middle, along, high);
        Poster.Emblem(sign).Hang(sketch, middle, -along, high);
        AddBar(wall.At(at - 0.025f, low + high + 0.06f, 0), wall.At(at - 0.025f, low + high + 0.06f, to + 0.05f), 0.05f, Iron);
    }

    private void AddAwning(WallFrame wall, float left, float right, float high, Colour stripe)
    {
        const float depth = 1.25f, drop = 0.5f, valance = 0.24f;
        // Stripes are about 0.45 wide and fill the width exactly: 5.9 gives 13 stripes of 0.454. A
        // narrow awning still has 4.
        int stripes = Math.Max(4, (int)((right - left) / 0.45f));
        float step = (right - left) / stripes;
        for (int i = 0; i < stripes; i++)
        {
            var colour = (i % 2 == 0 ? stripe : new Colour(0.97f, 0.95f, 0.9f)).Light;
            float from = left + i * step, to = from + step, low = high - drop;
            ReadOnlySpan<Vector3> cloth = [wall.At(from, low, depth), wall.At(from, high, 0.02f), wall.At(to, high, 0.02f), wall.At(to, low, depth)];
            sketch.Plate(Surfaces.Paint, colour, cloth, Vector3.UnitY);
            // The same cloth seen from below, a quarter darker as it lies in shade.
            sketch.Plate(Surfaces.Paint, colour * new Vector4(0.75f, 0.75f, 0.75f, 1), cloth, -Vector3.UnitY);
            sketch.Plate(Surfaces.Paint, colour,
                [wall.At(from, low - valance, depth), wall.At(from, low, depth), wall.At(to, low, depth), wall.At(to, low - valance, depth)], wall.Normal);
        }
        float edge = high - drop;
        // The stripes are only drawn. Two faces across the whole width, cloth and valance, make
        // the awning solid instead of two for each stripe.
        sketch.AddSolid([wall.At(left, edge, depth), wall.At(left, high), wall.At(right, high), wall.At(right, edge, depth)]);
        sketch.AddSolid([wall.At(left, edge - valance, depth), wall.At(left, edge, depth), wall.At(right, edge, depth), wall.At(right, edge - valance, depth)]);
    }

    private void AddBalconies(int i, WallFrame wall, bool isFlagged)
    {
        var (rooms, width, margin) = BuildingModeller.RoomsOf(wall);
        int storeys = BuildingModeller.StoreysOf(building), first = building.Seed + i;
        // Storey 0 has the door or shops, so balconies begin one above it.
        for (int storey = 1; storey < storeys; storey++)
            for (int room = 0; room < rooms; room++)
            {
                // The column and row of the front's picture behind this balcony, counted as
                // BuildingModeller does: upper storeys repeat every three, so storey 5 shows row 2
                // again.
                int column = (first + room) % 4, row = 1 + (storey - 1) % 3;
                // Flagged balconies sit only on columns 0 and 2. That leaves room for their width
                // of 2.8, which may be more than one room.
                if (isFlagged && column % 2 != 0) continue;
                float half = isFlagged ? 1.4f : 1.12f, middle = margin + (room + 0.5f) * width;
                // Column 0 or 2 counts as 0 or 1, and the row is added, so neighbours and storeys
                // differ: column 2 in row 3 gives (1 + 3) % 4, the first flag.
                var paint = isFlagged ? Flags[(column / 2 + row) % 4] : new Colour(0.97f, 0.97f, 0.95f);
                // The first balcony stands on top of the ground floor and each further one a
                // storey higher; the 0.04 lifts its floor just above the line between storeys.
                float floor = building.Floor + BuildingModeller.GroundFloor + (storey - 1) * Building.Storey + 0.04f;
                AddBalcony(wall, middle - half, middle + half, floor, isFlagged ? 1.15f : 0.95f, paint, isFlagged ? 1.02f : 0.34f);
            }
    }

    /// <summary>A floor with a low wall round it; where that is very low, a rail runs above.</summary>
    private void AddBalcony(WallFrame wall, float left, float right, float floor, float depth, Colour paint, float height)
    {
        const float slab = 0.14f;
        Vector4 colour = paint.Light, inside = paint.Darker(0.85f).Light;
        Vector3 along = new(wall.Along.X, 0, wall.Along.Y);
        float low = floor - slab, high = floor + height;
        // Only the floor is solid; the low walls and the rail are not.
        sketch.IsSolid = true;
        sketch.Plate(Surfaces.Paint, inside, [wall.At(left, floor), wall.At(left, floor, depth), wall.At(right, floor, depth), wall.At(right, floor)], Vector3.UnitY);
        sketch.IsSolid = false;
        sketch.Plate(Surfaces.Paint, inside, [wall.At(left, low), wall.At(left, low, depth), wall.At(right, low, depth), wall.At(right, low)], -Vector3.UnitY);
        // The sides begin at the underside of the slab, so they hide its edge as well. Each is a
        // single sheet and is therefore drawn for both directions, darker inside.
        AddBothSides([wall.At(left, low, depth), wall.At(left, high, depth), wall.At(right, high, depth), wall.At(right, low, depth)], wall.Normal);
        AddBothSides([wall.At(left, low), wall.At(left, high), wall.At(left, high, depth), wall.At(left, low, depth)], -along);
        AddBothSides([wall.At(right, low), wall.At(right, high), wall.At(right, high, depth), wall.At(right, low, depth)], along);
        // A side of 0.34 gets a rail at 0.98; one of 1.02 is high enough without.
        if (height < 0.8f) AddBar(wall.At(left, floor + 0.98f, depth), wall.At(right, floor + 0.98f, depth), 0.06f, paint);

        void AddBothSides(ReadOnlySpan<Vector3> corners, Vector3 outwards)
        {
            sketch.Plate(Surfaces.Paint, colour, corners, outwards);
            sketch.Plate(Surfaces.Paint, inside, corners, -outwards);
        }
    }

    private void AddBar(Vector3 from, Vector3 to, float thick, Colour colour) => Bodies.Beam(sketch, Surfaces.Paint, colour.Light, from, to, thick, thick);

    private void TrimPitchedRoof()
    {
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = BuildingModeller.FrameOf(building, i);
            // Two in three of the wider gables get a chimney. The random draw comes last, so walls
            // that fail the first tests don't use up a number.
            if (building.Gables[i] && wall.Length > 4 && random.Next(3) > 0) AddChimney(wall);
            if (building.Walls[i] == WallUse.Street && WithDormers.Contains(building.Facade) && building.RoofHeight > 2.5f) AddDormers(wall);
        }
    }

    /// <summary>On the ridge, in the wall that two houses share.</summary>
    private void AddChimney(WallFrame gable)
    {
        // The ridge lies where slopes from both ends of the gable meet, but no higher than the
        // roof itself.
        float ridge = building.Top + Math.Min(building.RoofHeight, gable.Length / 2 * RoofShape.Pitch);
        var brick = building.Facade is "plaster" or "works" ? Colour.Parse("#a8604a") : Colour.Parse("#c9b8a0");
        // The foot is sunk 1 below the ridge, so the stack hides where it meets the slopes. Of its
        // 2.1, 1.1 stands clear.
        var foot = gable.At(gable.Length / 2, ridge - 1, -0.45f);
        sketch.IsSolid = true;
        sketch.Box(Surfaces.Brick, brick.Light, foot, new(1.5f, 2.1f, 0.62f), gable.Turn);
        sketch.IsSolid = false;
        sketch.Box(Surfaces.Paint, Stone.Light, foot + new Vector3(0, 2.1f, 0), new(1.66f, 0.12f, 0.78f), gable.Turn);
        for (int i = -1; i <= 1; i++)
        {
            // The slab ends at 1.22 above the ridge, so pots that start at 1.2 stand slightly in
            // it and show no gap.
            var pot = gable.At(gable.Length / 2 + i * 0.45f, ridge + 1.2f, -0.45f);
            sketch.Box(Surfaces.Paint, Colour.Parse("#b8643f").Light, pot, new(0.26f, 0.5f, 0.26f), gable.Turn);
        }
    }

    /// <summary>Windows with a little roof of their own, on the slope towards the street.</summary>
    private void AddDormers(WallFrame wall)
    {
        const float half = 0.72f, from = 0.55f, height = 1.5f;
        var (rooms, width, margin) = BuildingModeller.RoomsOf(wall);
        // The window stands 0.55 behind the front, and its foot lies at the height the slope has
        // there. Back is how far in the slope reaches the window's top; with a pitch of 1 that
        // would be 0.55 + 1.5 = 2.05.
        float low = building.Top + from * RoofShape.Pitch, high = low + height, back = (high - building.Top) / RoofShape.Pitch;
        // A dormer higher than the ridge would stick out over the roof, so the wall gets none.
        if (high > building.Top + building.RoofHeight) return;
        Vector4 colour = building.Wall.Light, slate = building.Tint.Darker(0.9f).Light;
        Vector3 along = new(wall.Along.X, 0, wall.Along.Y);
        // Every second room, leaving out the first and last: 6 rooms have dormers over rooms 1 and
        // 3, and fewer than 3 rooms have none.
        for (int room = 1; room < rooms - 1; room += 2)
        {
            float middle = margin + (room + 0.5f) * width, left = middle - half, right = middle + half;
            // The window is one of the top storey, cut out of the picture of the front.
            Vector2 lowLeft = new(0.9f / 12.8f, 1 - 9.95f / 12.8f), upRight = new(2.3f / 12.8f, 1 - 12.2f / 12.8f);
            sketch.Face(building.Facade, colour,
                [wall.At(left, low, -from), wall.At(left, high, -from), wall.At(right, high, -from), wall.At(right, low, -from)],
                [lowLeft, new(lowLeft.X, upRight.Y), upRight, new(upRight.X, lowLeft.Y)]);
            // The cheeks are triangles, as the slope itself closes their lower edge from the
            // window's foot to the point where it reaches the top.
            sketch.Plate(Surfaces.Render, colour, [wall.At(left, low, -from), wall.At(left, high, -from), wall.At(left, high, -back)], -along);
            sketch.Plate(Surfaces.Render, colour, [wall.At(right, low, -from), wall.At(right, high, -from), wall.At(right, high, -back)], along);
            // The lid sticks out at the front and sides, and runs 0.3 past the point where it
            // meets the slope, so that its rear edge is buried in the roof.
            sketch.Plate(Surfaces.Paint, slate,
                [wall.At(left - 0.12f, high + 0.03f, 0.14f - from), wall.At(left - 0.12f, high + 0.03f, -back - 0.3f), wall.At(right + 0.12f, high + 0.03f, -back - 0.3f), wall.At(right + 0.12f, high + 0.03f, 0.14f - from)],
                Vector3.UnitY);
            sketch.Plate(Surfaces.Paint, trim,
                [wall.At(left - 0.12f, high - 0.1f, 0.14f - from), wall.At(left - 0.12f, high + 0.03f, 0.14f - from), wall.At(right + 0.12f, high + 0.03f, 0.14f - from), wall.At(right + 0.12f, high - 0.1f, 0.14f - from)],
                wall.Normal);
        }
    }

    /// <summary>A door to the stairs, and what a house keeps above its heads.</summary>
    private void TrimFlatRoof()
    {
        if (building.Form is BuildingForm.BackHouse or BuildingForm.Podium) return;
        // Stairs and machines stand square to the longest wall.
        float turn = BuildingModeller.FrameOf(building, LongestWall()).Turn;
        sketch.IsSolid = true;
        // FindSpot gives null on a roof that is too small or after unlucky tries, and the part is
        // then left out. It draws random numbers, so the order of these tests matters.
        if (building.Form != BuildingForm.Shaft && FindSpot(2.6f) is { } stairs) AddStairHead(stairs, turn);
        bool isOld = building.Facade is "works" or "stone" or "panels" or "shed";
        if (isOld && random.Next(2) == 0 && FindSpot(2.8f) is { } tank) AddWaterTank(tank);
        // The upper bound is not included, so roofs other than those of plain houses try for 2 to
        // 5 machines.
        int machines = building.Form is BuildingForm.House ? 0 : random.Next(2, 6);
        for (int i = 0; i < machines; i++)
            if (FindSpot(1.6f) is { } spot) AddMachine(spot, turn);
        // Cleared before the mast, which is drawn but not solid, and for whatever is sketched
        // next.
        sketch.IsSolid = false;
        if (building.Form == BuildingForm.Crown)
            Bodies.Beam(sketch, Surfaces.Paint, Zinc.Light, Raise(building.Outline.Centre, 0), Raise(building.Outline.Centre, 14), 0.5f, 0.12f);
    }

    private int LongestWall()
    {
        int longest = 0;
        // Of walls equally long the first one wins, so the turn is the same every time.
        for (int i = 1; i < building.Corners.Length; i++)
            if (BuildingModeller.FrameOf(building, i).Length > BuildingModeller.FrameOf(building, longest).Length) longest = i;
        return longest;
    }

    /// <summary>A place on the roof with room to every edge.</summary>
    private Vector2? FindSpot(float room)
    {
        Vector2 min = building.Corners[0], max = min;
        foreach (var corner in building.Corners) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        // Tries up to 12 random points in the box round the outline, each costing two random
        // numbers.
        for (int attempt = 0; attempt < 12; attempt++)
        {
            var spot = min + (max - min) * new Vector2(random.NextSingle(), random.NextSingle());
            bool isInside = true;
            for (int i = 0; i < building.Corners.Length && isInside; i++)
            {
                var wall = BuildingModeller.FrameOf(building, i);
                // The product is the distance outwards from the wall's line, negative inside. With
                // a room of 2.6, no point passes on a roof narrower than 5.2. Lines run on past
                // their walls, so an outline with an inward corner loses some places that would
                // fit.
                isInside = Vector2.Dot(spot - wall.From, wall.Outwards) < -room;
            }
            if (isInside) return spot;
        }
        return null;
    }

    private Vector3 Raise(Vector2 at, float height) => new(at.X, building.Top + height, at.Y);

    private void AddStairHead(Vector2 at, float turn)
    {
        // Half the diagonal of this box is 2.28, less than the 2.6 asked of FindSpot, so it stays
        // on the roof at any turn.
        sketch.Box(Surfaces.Render, building.Wall.Light, Raise(at, 0), new(2.8f, 2.5f, 3.6f), turn, Zinc.Light);
        var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
        // Turn is in degrees, and at 0 this points along z. Half the box's depth is 1.8 and half
        // the door's 0.03, so the door's back lies flat on the wall.
        var ahead = new Vector2(sin, cos) * 1.83f;
        sketch.Box(Surfaces.Paint, Colour.Parse("#4a6b66").Light, Raise(at + ahead, 0), new(1, 2.1f, 0.06f), turn);
    }

    private void AddWaterTank(Vector2 at)
    {
        var wood = Wood.Light;
        // The legs lean inwards and end at 2.2, where the tub begins. Their tops are 1.13 from the
        // middle, under its radius of 1.35.
        foreach (var (x, z) in ((float, float)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            Bodies.Beam(sketch, Surfaces.Paint, Iron.Light, Raise(at + new Vector2(x, z) * 0.95f, 0), Raise(at + new Vector2(x, z) * 0.8f, 2.2f), 0.16f, 0.16f);
        Bodies.Lathe(sketch, Surfaces.Paint, wood, Raise(at, 0), [new(1.35f, 2.2f), new(1.3f, 4.6f)], 12);
        // The cone starts 0.05 below the rim of the tub and wider than it, so no gap shows between
        // them.
        Bodies.Lathe(sketch, Surfaces.Paint, Iron.Light, Raise(at, 0), [new(1.5f, 4.55f), new(0, 5.6f)], 12);
    }

    private void AddMachine(Vector2 at, float turn)
    {
        // Width runs from 0.9 to 2.2 and height from 0.7 to 1.5. The largest reaches 1.34 from its
        // middle, within the 1.6 asked of FindSpot.
        float wide = 0.9f + random.NextSingle() * 1.3f, high = 0.7f + random.NextSingle() * 0.8f;
        sketch.Box(Surfaces.Paint, Zinc.Light, Raise(at, 0.12f), new(wide, high, wide * 0.7f), turn);
        // A smaller dark plate on top of the case, which itself starts 0.12 above the roof.
        sketch.Box(Surfaces.Paint, Iron.Light, Raise(at, high + 0.12f), new(wide * 0.6f, 0.06f, wide * 0.45f), turn);
    }
}
