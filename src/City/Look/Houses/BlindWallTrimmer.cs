/*
 * Covers a wide blind wall with one motif, chosen by lot from those its style allows. Cover is the
 * entry: it reads Art, runs the matching method and tells the caller whether the wall is full,
 * true for paintings and false for creeper, pipes or nothing. Paintings work in wall coordinates,
 * metres along the wall and metres up, between Low and high, and stack their parts in the layers
 * Ground, Figure and Detail. Creeper and pipes start from the pavement instead and are modelled
 * with some depth. Motifs follow from the lot and the measures of the wall, without asking house
 * for chance.
 */
using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Look.Houses;

/// <summary>Covers large blind walls: with murals as high as the house, painted names and windows, creepers or pipes.</summary>
internal sealed class BlindWallTrimmer(Trimming house, HouseWall wall)
{
    /// <summary>Width in metres from which on a wall is large, and its least height as a share of that for a mural.</summary>
    private const float LeastWidth = 7, LeastHeight = 0.62f;

    /// <summary>Height in metres above the pavement that is left to the bills, and the distance from the corners and the roof.</summary>
    private const float BillsHeight = 2.7f, Margin = 0.15f;

    /// <summary>Height in metres of the dark foot of the wall, below the bills.</summary>
    private const float FootHeight = 1.05f, FootShade = 0.6f;

    /// <summary>Distances from the wall of the three layers of paint.</summary>
    private const float Ground = WallShapes.Proud / 2, Figure = WallShapes.Proud, Detail = 1.5f * WallShapes.Proud;

    private static readonly PaintColour Sky = PaintColour.Parse("#bfe0e6"), Sun = PaintColour.Parse("#f3b53f"), Glare = PaintColour.Parse("#f8dc96");
    private static readonly PaintColour Shallows = PaintColour.Parse("#5fb8bd"), Deep = PaintColour.Parse("#1f5470");
    private static readonly PaintColour Velvet = PaintColour.Parse("#a32a36"), Gold = PaintColour.Parse("#e8b858"), Stage = PaintColour.Parse("#3c1a2c");
    private static readonly PaintColour Pane = PaintColour.Parse("#4a6478");

    private static readonly PaintColour[][] Stripes =
    [
        [Paints.Red, PaintColour.Parse("#e88a3a"), Paints.Yellow, Paints.Cream, Paints.SeaBlue],
        [PaintColour.Parse("#24506e"), Paints.SeaBlue, PaintColour.Parse("#8fd0c8"), Paints.Cream, Paints.Coral],
    ];

    private readonly WallShapes shapes = new(house.Sketch, wall.Frame);
    private readonly string plaster = BuildingModeller.SideOf(wall.Building).Surface;
    private readonly float width = wall.Frame.Length;
    /// <summary>
    /// The street may slope, so the higher end counts and nothing measured from here starts below
    /// the pavement at either corner.
    /// </summary>
    private readonly float pavement = Math.Max(wall.PavementAt(0), wall.PavementAt(wall.Frame.Length));
    private readonly float high = wall.Building.Top - Margin;

    /// <summary>The lowest height to paint: above the bills, or above the neighbour's roof.</summary>
    private float Low => wall.Use == WallUse.Party ? wall.HiddenUpTo + Margin : pavement + BillsHeight;

    /// <summary>
    /// Creepers are refused on party walls even if Art picks one; Cover then falls through to its
    /// default and paints nothing.
    /// </summary>
    public bool HasCreeper => wall.Use != WallUse.Party && Art == WallArt.Creeper;

    /// <summary>What covers the wall, if it is large.</summary>
    private WallArt? Art
    {
        get
        {
            if (width < LeastWidth) return null;
            // A wide, low wall has no room for a mural, and without anything at its foot it would be bare up to the advert below its roof.
            var arts = high - Low < LeastHeight * width ? Array.FindAll(wall.Style.BlindWalls, art => art is WallArt.Creeper or WallArt.Pipes) : wall.Style.BlindWalls;
            return arts.Length == 0 ? null : arts[wall.Lot / 5 % arts.Length];
        }
    }

    /// <summary>Covers the wall if it is large, and returns whether that leaves no room for a poster.</summary>
    public bool Cover()
    {
        switch (Art)
        {
            case WallArt.Sea: PaintSea(); break;
            case WallArt.Stripes: PaintStripes(Stripes[wall.Lot % Stripes.Length]); break;
            case WallArt.Name: PaintName(wall.Lot / 7 % Poster.Adverts); break;
            case WallArt.Curtain: PaintCurtain(); break;
            case WallArt.Windows: PaintWindows(); break;
            case WallArt.Creeper when HasCreeper: AddCreeper(); return false;
            case WallArt.Pipes when wall.Use != WallUse.Party: AddPipes(); return false;
            default: return false;
        }
        // The dark foot ends at 1.05 m and the painting starts at 2.7 m, which leaves the strip
        // for bills between them. Party walls have no pavement and so no foot.
        if (wall.Use != WallUse.Party)
            shapes.Panel(0, width, wall.Building.Bottom, pavement + FootHeight, Ground, wall.Building.Tint.Darker(FootShade), plaster);
        return true;
    }

    /// <summary>
    /// Lifts flat wall coordinates to the depth of the layer. The face takes the surface of the
    /// building's side, so the paint shares the material of the wall around it.
    /// </summary>
    private void Paint(PaintColour colour, float layer, params ReadOnlySpan<Vector2> corners)
    {
        Span<Vector3> placed = stackalloc Vector3[corners.Length];
        for (int i = 0; i < corners.Length; i++) placed[i] = new(corners[i], layer);
        shapes.Face(colour, WallShapes.Out, placed, plaster);
    }

    private void PaintDisc(PaintColour colour, float layer, Vector2 middle, float radius)
    {
        const int corners = 28;
        Span<Vector2> rim = stackalloc Vector2[corners];
        for (int i = 0; i < corners; i++) rim[i] = middle + radius * Lines.Polar(i * MathF.Tau / corners);
        Paint(colour, layer, rim);
    }

    /// <summary>The sun over a swell, on which a paper boat rides.</summary>
    private void PaintSea()
    {
        const int waves = 6, steps = 14;
        // On a wall 8 m wide with 10 m to paint, the water is min(4.5, 6) = 4.5 m deep and each of
        // the six swells 0.75 m. The width holds 1.6 wavelengths.
        float low = Low, depth = Math.Min(0.45f * (high - low), 0.75f * width), swell = depth / waves, length = width / 1.6f;
        shapes.Panel(Margin, width - Margin, low, high, Ground, Sky, plaster);
        // The glare reaches 1.35 * 0.3 = 0.405 of the air at most, and the sun's middle is 0.45 of
        // the air below the top, so the disc stays inside the sky.
        float air = high - low - depth, radius = Math.Min(0.24f * width, 0.3f * air);
        var sun = new Vector2(0.64f * width, low + depth + 0.55f * air);
        PaintDisc(Glare, Figure, sun, 1.35f * radius);
        PaintDisc(Sun, Detail, sun, radius);
        // The remainder gives 0, 2, 1, so the gulls fly at uneven heights: 0.2, 0.42 and 0.31 of
        // the air below the top.
        for (int i = 0; i < 3; i++) PaintGull(new((0.16f + 0.13f * i) * width, high - air * (0.2f + 0.11f * (i * 2 % 3))), 0.05f * width);
        for (int wave = 0; wave < waves; wave++)
            for (int i = 0; i < steps; i++)
            {
                float from = float.Lerp(Margin, width - Margin, i / (float)steps), to = float.Lerp(Margin, width - Margin, (i + 1f) / steps);
                Paint(Shallows.Towards(Deep, wave / (waves - 1f)), Figure,
                    new(from, FootOf(wave, from)), new(from, HeightOf(wave, from)), new(to, HeightOf(wave, to)), new(to, FootOf(wave, to)));
            }
        // The keel lies 0.3 of a swell below the first crest, so the boat sits in the water. It
        // rides on the Detail layer, in front of the waves.
        PaintBoat(new(0.33f * width, HeightOf(0, 0.33f * width) - 0.3f * swell), 0.17f * width);

        // Crests swing by 0.3 of a swell, so the lowest stays at least 0.7 of a swell above low.
        float HeightOf(int wave, float at) => low + depth - wave * swell + 0.3f * swell * MathF.Sin(at / length * MathF.Tau + 1.9f * wave);

        // Each wave ends where the next begins, so the bands share one layer without gaps or
        // overlaps; the last goes down to low.
        float FootOf(int wave, float at) => wave == waves - 1 ? low : HeightOf(wave + 1, at);
    }

    private void PaintGull(Vector2 at, float wing)
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Each wing is two triangles that share the edge from wrist to below, which gives it
            // its bend.
            Vector2 wrist = at + new Vector2(side * 0.5f, 0.42f) * wing, below = at + new Vector2(side * 0.42f, 0.2f) * wing;
            Paint(Paints.White, Figure, at, wrist, below);
            Paint(Paints.White, Figure, wrist, at + new Vector2(side, 0.15f) * wing, below);
        }
    }

    private void PaintBoat(Vector2 keel, float half)
    {
        var (shade, rim) = (Paints.White.Darker(0.82f), 0.55f * half);
        Paint(Paints.White, Detail, keel - new Vector2(0.6f * half, 0), keel + new Vector2(-half, rim), keel + new Vector2(0, rim), keel);
        Paint(shade, Detail, keel, keel + new Vector2(0, rim), keel + new Vector2(half, rim), keel + new Vector2(0.6f * half, 0));
        Paint(Paints.White, Detail, keel + new Vector2(-0.48f * half, rim), keel + new Vector2(0, 1.35f * half), keel + new Vector2(0, rim));
        Paint(shade, Detail, keel + new Vector2(0, rim), keel + new Vector2(0, 1.35f * half), keel + new Vector2(0.48f * half, rim));
    }

    /// <summary>Stripes that climb the wall and turn off round the next corner.</summary>
    private void PaintStripes(PaintColour[] colours)
    {
        const int steps = 10;
        bool isMirrored = wall.Lot / 3 % 2 == 0;
        // The divisors suit the five colours of each set. In stripe widths, the first band starts
        // 1 from the side, the bend lies at 7.2 and the top is 1.2 below high. At least 0.8 of the
        // width is thus never passed by the bend, and the upright parts keep 1.1 stripes or more
        // above Low.
        float stripe = Math.Min(width / 9, (high - Low) / 8.5f), inner = 1.2f * stripe, outer = inner + colours.Length * stripe;
        var bend = new Vector2(outer + stripe, high - 1.2f * stripe - outer);
        for (int i = 0; i < colours.Length; i++)
        {
            float near = inner + i * stripe, far = near + stripe;
            PaintQuad(colours[i], new(bend.X - far, Low), new(bend.X - far, bend.Y), new(bend.X - near, bend.Y), new(bend.X - near, Low));
            for (int step = 0; step < steps; step++)
            {
                // The angle goes from a half turn to a quarter turn in steps of 9 degrees, which
                // joins the upright band to the level one.
                Vector2 from = Lines.Polar(MathF.PI * (1 - step / (2f * steps))), to = Lines.Polar(MathF.PI * (1 - (step + 1) / (2f * steps)));
                PaintQuad(colours[i], bend + from * far, bend + to * far, bend + to * near, bend + from * near);
            }
            float end = width - Margin;
            PaintQuad(colours[i], bend + new Vector2(0, near), bend + new Vector2(0, far), new(end, bend.Y + far), new(end, bend.Y + near));
        }

        void PaintQuad(PaintColour colour, Vector2 a, Vector2 b, Vector2 c, Vector2 d)
        {
            // Everything is laid out as if the stripes climbed on the left, and only here mirrored
            // about the middle of the wall, so new parts should go through PaintQuad too.
            if (isMirrored) (a.X, b.X, c.X, d.X) = (width - a.X, width - b.X, width - c.X, width - d.X);
            Paint(colour, Ground, a, b, c, d);
        }
    }

    /// <summary>A business's name in letters as wide as the wall, a word to each line, and its advert below. A tower bears a short one from top to bottom.</summary>
    private void PaintName(int number)
    {
        const float most = 4.5f, line = 1.3f, rim = 0.9f;
        const int shortName = 8, nextName = 7;
        bool isTower = high - Low > 2 * width;
        while (isTower && house.Signs[number].Name.Length > shortName) number = (number + nextName) % Poster.Adverts;
        var shop = house.Signs[number];
        shapes.Panel(Margin, width - Margin, Low, high, Ground, shop.Board, plaster);
        float pen = high - rim, room = width - 2 * rim;
        if (isTower)
        {
            // Letters share the height evenly: 18.2 m for seven letters gives steps of 2.6 m and
            // letters of 2 m, unless 0.9 of the room is less.
            float step = (pen - Low - rim) / shop.Name.Length;
            new SignText(shop.Name, Math.Min(step / line, 0.9f * room), shop.Letters)
                .WriteDown(house.Sketch, wall.Frame.At(width / 2, pen - step / 2, Figure), wall.Frame.Normal, step);
            return;
        }
        var poster = Poster.Advert(number);
        foreach (string word in shop.Name.Split(' '))
        {
            var text = new SignText(word, most, shop.Letters).Within(room);
            // Words that no longer fit above the lower rim are dropped along with all that follow.
            // pen is the height from which the next line hangs.
            if (pen - text.Height < Low + rim) break;
            text.Write(house.Sketch, wall.Frame.At(width / 2, pen - text.Height / 2, Figure), wall.Frame.Normal);
            pen -= text.Height * line;
        }
        float left = pen - Low - rim;
        // The advert is hung at the full room width or not at all; it is never shrunk to the space
        // that is left.
        if (left < poster.HeightAt(room)) return;
        poster.Hang(house.Sketch, wall.Frame.At(width / 2, pen - poster.HeightAt(room) / 2, Figure), wall.Frame.Normal, room);
    }

    /// <summary>A painted stage: velvet drawn aside before the bill of the evening.</summary>
    private void PaintCurtain()
    {
        const int folds = 6, rows = 10, scallops = 7;
        const float tie = 0.66f;
        float low = Low, height = high - low, swag = width / scallops;
        shapes.Panel(Margin, width - Margin, low, high, Ground, Stage, plaster);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            for (int fold = 0; fold < folds; fold++)
                for (int row = 0; row < rows; row++)
                {
                    float top = row / (float)rows, foot = (row + 1f) / rows;
                    Paint(Velvet.Darker(fold % 2 == 0 ? 1 : 0.74f), Figure, At(fold, foot), At(fold, top), At(fold + 1, top), At(fold + 1, foot));

                    // Edge 0 stays at the side of the wall and edge 6 is the free hem, so only the
                    // inner folds move as the velvet narrows.
                    Vector2 At(int edge, float down) => new(width / 2 + side * (width / 2 - Margin - edge / (float)folds * WidthOf(down)), high - down * height);
                }
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The cord takes its length from WidthOf at the same height, so it ends at the hem.
            float edge = width / 2 + side * (width / 2 - Margin), inner = edge - side * WidthOf(tie), at = high - tie * height;
            Paint(Gold, Detail, new(edge, at - 0.25f), new(edge, at + 0.25f), new(inner, at + 0.25f), new(inner, at - 0.25f));
        }
        // The buffer is made once outside the loop, and each scallop overwrites all twelve
        // corners: ten along the lower half circle from right to left, then the two upper corners.
        Span<Vector2> rim = stackalloc Vector2[12];
        for (int i = 0; i < scallops; i++)
        {
            var middle = new Vector2((i + 0.5f) * swag, high - 0.5f * swag);
            for (int k = 0; k < 10; k++) rim[k] = middle + Lines.Polar(-k * MathF.PI / 9) * 0.48f * swag;
            (rim[10], rim[11]) = (new(middle.X - 0.48f * swag, high), new(middle.X + 0.48f * swag, high));
            Paint(i % 2 == 0 ? Gold : Gold.Darker(0.82f), Detail, rim);
        }
        var bill = Poster.Bill(wall.Lot / 5);
        float wide = Math.Min(0.4f * width, (height - 2 * swag) / bill.HeightAt(1));
        bill.Hang(house.Sketch, wall.Frame.At(width / 2, low + 0.45f * height, Figure), wall.Frame.Normal, wide);

        // The velvet hangs wide, is gathered by its cord, and falls open again.
        float WidthOf(float down) => width * (down < tie ? 0.36f - 0.22f * MathF.Pow(down / tie, 2) : 0.14f + 0.07f * MathF.Sqrt((down - tie) / (1 - tie)));
    }

    /// <summary>Painted windows with shutters, where real ones would be.</summary>
    private void PaintWindows()
    {
        const float frame = 0.12f;
        // Window measures in the style are for a room of standard width, so they are stretched
        // sideways to the real rooms; heights stay as they are.
        float stretch = wall.RoomWidth / BuildingModeller.Room;
        for (int storey = 1; storey < wall.Storeys; storey++)
            for (int room = 0; room < wall.Rooms; room++)
                foreach (var window in wall.Style.Windows)
                {
                    float left = room * wall.RoomWidth + window.Left * stretch, right = left + window.Width * stretch;
                    float foot = wall.FloorOf(storey) + window.Low, top = foot + window.Height, half = (right - left) / 2;
                    // A window that would reach into the bills or behind the neighbour's roof is
                    // left out whole, not cut.
                    if (foot < Low) continue;
                    // Along a storey and up a column, one window in five is closed. With lot 2,
                    // storey 1 and room 2 the sum is 35, so that one is filled with the building's
                    // tint.
                    int lot = (wall.Lot + storey * 7 + room * 13) % 5;
                    shapes.Panel(left - frame, right + frame, foot - frame, top + frame, Ground, wall.Style.Trim, plaster);
                    if (lot == 0) shapes.Panel(left, right, foot, top, Figure, wall.Building.Tint, plaster);
                    else
                    {
                        shapes.Panel(left, right, foot, top, Figure, Pane, plaster);
                        Paint(Pane.Towards(Paints.White, 0.35f), Detail, new(left, foot), new(left, top), new(left + half, top));
                        shapes.Panel(left + half - 0.04f, left + half + 0.04f, foot, top, Detail, wall.Style.Trim);
                    }
                    shapes.Corbel(left - 2 * frame, right + 2 * frame, foot - 2 * frame, foot - frame, 0.13f, wall.Style.Trim);
                }
    }

    /// <summary>A creeper that covers the lower part of the wall up to a ragged edge.</summary>
    private void AddCreeper()
    {
        const float step = 0.27f, depth = 0.09f;
        // The creeper has its own numbers, seeded by the lot, so it grows the same each time.
        // Drawing them in another order would change its shape.
        var chance = new Random(wall.Lot);
        float most = Math.Min(0.6f * (high - pavement), 11), phase = chance.NextSingle() * MathF.Tau, lean = chance.NextSingle() - 0.5f;
        for (float at = step; at < width - step; at += step)
        {
            float top = HeightOf(at);
            // A dark strip behind the leaves hides the wall between them. Neighbouring strips meet
            // at half steps, where HeightOf gives both the same height as it draws no random
            // numbers.
            shapes.Face(Paints.Leaf.Darker(0.5f), WallShapes.Out,
                [new(at - step / 2, pavement, Ground), new(at - step / 2, HeightOf(at - step / 2), Ground),
                    new(at + step / 2, HeightOf(at + step / 2), Ground), new(at + step / 2, pavement, Ground)]);
            // Leaves go up to one step past the strip, which makes the edge ragged.
            for (float height = pavement + step / 2; height < top + step; height += step) AddLeaf(new(at, height, depth));
        }

        float HeightOf(float at)
        {
            float share = at / width;
            // The clamp keeps the edge between 0.15 and 1 of most: with 15 m of wall, most is 9 m
            // and the edge lies 1.35 to 9 m up.
            return pavement + most * Math.Clamp(0.62f + lean * (share - 0.5f) + 0.2f * MathF.Sin(share * 9 + phase) + 0.12f * MathF.Sin(share * 23 + phase), 0.15f, 1);
        }

        void AddLeaf(Vector3 middle)
        {
            middle += new Vector3(chance.NextSingle() - 0.5f, chance.NextSingle() - 0.5f, 0.3f * chance.NextSingle()) * step;
            shapes.Leaf(middle, MathF.PI + 1.9f * (chance.NextSingle() - 0.5f), step * (0.62f + 0.3f * chance.NextSingle()), 0.65f + 0.55f * chance.NextSingle());
        }
    }

    /// <summary>Pipes that come round a corner and climb to the roof.</summary>
    private void AddPipes()
    {
        const float apart = 0.75f, bracket = 3;
        ReadOnlySpan<PaintColour> colours = [Paints.Zinc, Paints.Red.Darker(0.8f), Paints.Lead];
        bool isLeft = wall.Lot % 2 == 0;
        // The mirrored case changes only first and the sign of step; end is then the same distance
        // from the opposite corner. The bend lies above the strip for bills.
        float first = isLeft ? 0.5f : width - 0.5f, step = isLeft ? apart : -apart, end = width - first, bend = pavement + 3.4f;
        for (int i = 0; i < colours.Length; i++)
        {
            // Each further pipe stands further in and turns higher, so the pipes nest without
            // crossing: from the left at 0.5, 1.25 and 2 m, turning at 3.4, 4.15 and 4.9 m above
            // the pavement.
            float at = first + i * step, thick = 0.42f - 0.08f * i, turn = bend + i * apart;
            // The upright starts half its thickness below the turn, which fills the corner with
            // the level pipe.
            shapes.Bar(new(at, turn - thick / 2, 0.35f), new(at, high + 0.6f, 0.35f), thick, colours[i]);
            shapes.Bar(new(at, turn, 0.35f), new(end, turn, 0.35f), thick, colours[i]);
        }
        // Brackets begin above the highest turn, and each is centred on the middle pipe and
        // reaches 0.4 m past the other two.
        for (float height = bend + 3 * apart; height < high; height += bracket)
            shapes.Block(first + step - apart - 0.4f, first + step + apart + 0.4f, height, height + 0.12f, 0, 0.3f, Paints.Iron);
    }
}
