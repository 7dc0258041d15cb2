using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look;

/// <summary>Drapes the flat patches of a tile's ground over the height map.</summary>
/// <param name="mowing">The strips on the meadows of the airfield; null where nobody can tell them apart.</param>
internal sealed class GroundModeller(MeshSketch sketch, Ground ground, Mowing? mowing = null)
{
    private const float NearCell = HeightGrid.Cell, FarCell = 25;

    /// <summary>
    /// By how many metres the land is twisted where it is cut into halves of a cell, and where into quarters. Along an edge that crosses such a square aslant
    /// two patches would part, as each has corners of its own there.
    /// </summary>
    private const float Twisted = 0.06f, VeryTwisted = 0.2f;

    /// <summary>
    /// Metres that the land may bend under a distant face, which is else cut, and the longest side of such a face of grass or earth, whose colour changes.
    /// </summary>
    private const float Evenness = 0.3f, LongestLawn = 55;

    /// <summary>Wavelengths of the colour noise in metres.</summary>
    private const float WideMottle = 95, FineMottle = 19;

    /// <summary>Largest number of corners of a clipped triangle; one cut by a square has at most seven.</summary>
    private const int MostCorners = 12;

    /// <summary>
    /// Cosines of the steepest slopes on which wild grass grows and sand stays, and on which gardeners keep a lawn, and their random variation.
    /// </summary>
    private const float SteepestTurf = 0.85f, SteepestLawn = 0.68f, TurfFray = 0.05f;

    /// <summary>
    /// How grass meets rock: the smaller variation that breaks up the line between them and its wavelength in metres, by how much less steep the ground is
    /// where soil begins to show through the grass, and by how much steeper where no soil is left on the rock.
    /// </summary>
    private const float RockFray = 0.03f, RockMottle = 4.3f, SoilAbove = 0.06f, SoilBelow = 0.09f;

    /// <summary>Of the dirt along kerbs, in metres: its limits, the wavelength between them, and its height above the road, below that of paint.</summary>
    private const float NarrowestDirt = 0.25f, WidestDirt = 1.1f, DirtMottle = 11;

    /// <summary>Half the width in metres of the joint between two kerbstones.</summary>
    private const float HalfJoint = 0.011f;

    /// <summary>Height in metres at which kerbs begin, length of a wall of their collider, and how far they may lie beside it.</summary>
    private const float KerbFoot = -0.03f, LongestWall = 3, MostBend = 0.03f;

    private static readonly Vector3 DirtLift = new(0, 0.018f, 0), JointLift = new(0, 0.006f, 0);
    private static readonly Vector4 Joint = GroundCover.Kerbstone.Tint.Darker(0.5f).Light;
    private static readonly Vector4 Dirt = PaintColour.Parse("#5c5348").Light with { W = 0.85f }, Clean = Dirt with { W = 0 };

    private static readonly Vector4 Mown = GroundCover.MownGrass.Tint.Light;

    private static readonly Vector4 Cliff = PaintColour.Parse("#aaa08f").Light, SoiledCliff = PaintColour.Parse("#a3937a").Light;

    private static readonly Vector4 Coping = PaintColour.Parse("#e2d9c6").Light, QuayStone = PaintColour.Parse("#b3a68e").Light;

    private static readonly Vector4 Lush = new(0.5f, 0.66f, 0.62f, 1), Parched = new(1.28f, 1.1f, 1, 1);
    private static readonly Vector4 Stained = new(0.7f, 0.7f, 0.7f, 1), Bleached = new(1.1f, 1.09f, 1.05f, 1);

    /// <summary>
    /// A vertex. Where Bareness is above 0 the ground is too steep for grass or sand, and rock shows. Sand is how likely sand or soil from beside covers it.
    /// </summary>
    private readonly record struct Corner(Vector3 Place, Vector3 Normal, float Bareness, float Sand);

    /// <summary>How sand thins out over a triangle between its bare corners and the others.</summary>
    private readonly record struct SandCover(Vector2 From, float There, Vector2 Slope)
    {
        public static SandCover Over(GroundPatch patch, int first)
        {
            if (patch.IsBare.Length == 0) return default;
            var corners = patch.Triangles.AsSpan(first, 3);
            Vector2 from = patch.Points[corners[0]], one = patch.Points[corners[1]] - from, other = patch.Points[corners[2]] - from;
            float there = SandAt(corners[0]), toOne = SandAt(corners[1]) - there, toOther = SandAt(corners[2]) - there, size = Lines.Cross(one, other);
            var slope = new Vector2(toOne * other.Y - toOther * one.Y, toOther * one.X - toOne * other.X) / size;
            return new(from, there, float.IsFinite(slope.LengthSquared()) ? slope : default);

            float SandAt(int point) => patch.IsBare[point] ? 1 : 0;
        }

        public float At(Vector2 point) => Math.Clamp(There + Vector2.Dot(point - From, Slope), 0, 1);
    }

    /// <summary>Sand on the triangle that is being laid.</summary>
    private SandCover sand;

    private bool isDistant;

    /// <summary>Whether strips are mown on the patch that is being laid.</summary>
    private bool isMown;

    /// <summary>Whether that patch is paved.</summary>
    private bool isHard;

    /// <summary>Cosine of the steepest slope on which the grass of that patch grows.</summary>
    private float steepest;

    public void AddNear(TileGround tile)
    {
        foreach (var patch in tile.Patches)
        {
            (sketch.IsSolid, sketch.IsHidden) = (patch.Use.HasFlag(GroundUse.Solid), !patch.Use.HasFlag(GroundUse.Near));
            if (sketch.IsSolid || !sketch.IsHidden) Lay(patch, patch.Surface, patch.Tint.Light, NearCell);
        }
        (sketch.IsSolid, sketch.IsHidden) = (false, false);
        foreach (var kerb in tile.Kerbs) AddKerb(kerb);
        AddKerbWalls(tile.Kerbs);
        sketch.IsSolid = true;
        foreach (var quay in tile.Quays) AddQuay(quay);
        sketch.IsSolid = false;
    }

    /// <summary>Adds the distant version of a tile with one material for all: from afar only the colours count.</summary>
    public void AddFar(TileGround tile)
    {
        isDistant = true;
        foreach (var patch in tile.Patches)
            if (patch.Use.HasFlag(GroundUse.Far)) Lay(patch, Surfaces.Earth, ColourFromAfar(patch), FarCell);
        foreach (var quay in tile.Quays) AddQuay(quay);
    }

    private static Vector4 ColourFromAfar(GroundPatch patch)
    {
        float shade = patch.Surface switch { Surfaces.Asphalt => 0.45f, Surfaces.Paving or Surfaces.Hardstanding => 0.75f, Surfaces.Cobbles => 0.62f, _ => 1 };
        return patch.Tint.Darker(shade).Light;
    }

    private void Lay(GroundPatch patch, string surface, Vector4 colour, float cell)
    {
        isMown = patch.Surface == Surfaces.Grass && patch.Tint == GroundCover.Of(BlockForm.Dry).Tint;
        isHard = new GroundCover(patch.Surface, patch.Tint).IsHard;
        steepest = GroundCover.IsTended(patch) ? SteepestLawn : SteepestTurf;
        Span<Vector2> triangle = stackalloc Vector2[3];
        for (int i = 0; i < patch.Triangles.Length; i += 3)
        {
            for (int k = 0; k < 3; k++) triangle[k] = patch.Points[patch.Triangles[i + k]];
            sand = SandCover.Over(patch, i);
            if (cell == FarCell && (patch.Surface is not (Surfaces.Grass or Surfaces.Earth) || IsShort(triangle)) && IsEven(patch, triangle))
                AddPiece(patch, surface, colour, triangle);
            else Lay(patch, surface, colour, cell, triangle);
        }
    }

    /// <summary>Cuts a convex polygon along the grid.</summary>
    private void Lay(GroundPatch patch, string surface, Vector4 colour, float cell, ReadOnlySpan<Vector2> shape)
    {
        Span<Vector2> strip = stackalloc Vector2[MostCorners], piece = stackalloc Vector2[MostCorners], rest = stackalloc Vector2[MostCorners];
        Span<Vector2> restOfStrip = stackalloc Vector2[MostCorners], spare = stackalloc Vector2[MostCorners];
        shape.CopyTo(rest);
        int restCount = shape.Length;
        while (restCount > 2)
        {
            float north = NextLine(rest[..restCount], 1, cell);
            int stripCount = Split(rest[..restCount], 1, north, strip, spare, out restCount);
            spare[..restCount].CopyTo(rest);
            while (stripCount > 2)
            {
                float east = NextLine(strip[..stripCount], 0, cell);
                int pieceCount = Split(strip[..stripCount], 0, east, piece, restOfStrip, out stripCount);
                restOfStrip[..stripCount].CopyTo(strip);
                if (pieceCount < 3) continue;
                if (cell == NearCell && !sketch.IsHidden && patch.Surface == Surfaces.Grass && MeetsRock(piece[..pieceCount]))
                {
                    // PERF: only the picture needs the line between them. On a cliff the collider would be twice as large with it.
                    bool isSolid = sketch.IsSolid;
                    sketch.IsSolid = false;
                    Lay(patch, surface, colour, NearCell / 4, piece[..pieceCount]);
                    (sketch.IsSolid, sketch.IsHidden) = (isSolid, true);
                    if (isSolid) LayInCells(patch, surface, colour, cell, piece[..pieceCount]);
                    sketch.IsHidden = false;
                }
                else LayInCells(patch, surface, colour, cell, piece[..pieceCount]);
            }
        }
    }

    private void LayInCells(GroundPatch patch, string surface, Vector4 colour, float cell, ReadOnlySpan<Vector2> piece)
    {
        float finer = cell == NearCell ? CellFor(patch, piece) : cell;
        if (finer < cell) Lay(patch, surface, colour, finer, piece);
        else AddPiece(patch, surface, colour, piece);
    }

    /// <summary>
    /// The cell for a piece of a square of the height map: a finer one if the square isn't flat and the piece covers only a part of it, or if the collider has
    /// other pieces than the picture there, as on hard ground.
    /// </summary>
    private float CellFor(GroundPatch patch, ReadOnlySpan<Vector2> piece)
    {
        var (middle, size) = (Vector2.Zero, 0f);
        for (int i = 0; i < piece.Length; i++)
        {
            middle += piece[i] / piece.Length;
            size += Lines.Cross(piece[i] - piece[0], piece[(i + 1) % piece.Length] - piece[0]) / 2;
        }
        if (!isHard && !sketch.IsHidden && MathF.Abs(size) > 0.999f * NearCell * NearCell) return NearCell;
        float twist = (patch.IsFloor ? ground.Floors : ground.Heights).DoubtAt(middle);
        return twist > VeryTwisted ? NearCell / 4 : twist > Twisted ? NearCell / 2 : NearCell;
    }

    /// <summary>Whether a piece of grass has both soil or rock and unbroken turf, or rock and soil.</summary>
    private bool MeetsRock(ReadOnlySpan<Vector2> piece)
    {
        float least = float.MaxValue, most = float.MinValue;
        foreach (var point in piece)
        {
            float bareness = BarenessAt(point, NormalAt(ground.Heights, point, isNatural: true));
            (least, most) = (Math.Min(least, bareness), Math.Max(most, bareness));
        }
        return most > -SoilAbove && least < SoilBelow;
    }

    private static bool IsShort(ReadOnlySpan<Vector2> triangle)
        => Vector2.Distance(triangle[0], triangle[1]) < LongestLawn && Vector2.Distance(triangle[1], triangle[2]) < LongestLawn
            && Vector2.Distance(triangle[2], triangle[0]) < LongestLawn;

    /// <summary>Whether the land hardly bends under a triangle.</summary>
    private bool IsEven(GroundPatch patch, ReadOnlySpan<Vector2> triangle)
    {
        const int steps = 6;
        var grid = patch.IsFloor ? ground.Floors : ground.Heights;
        Vector2 east = (triangle[1] - triangle[0]) / steps, north = (triangle[2] - triangle[0]) / steps;
        float first = grid.At(triangle[0]), up = (grid.At(triangle[1]) - first) / steps, over = (grid.At(triangle[2]) - first) / steps;
        for (int x = 0; x <= steps; x++)
            for (int z = 0; z <= steps - x; z++)
                if (MathF.Abs(grid.At(triangle[0] + x * east + z * north) - first - x * up - z * over) > Evenness) return false;
        return true;
    }

    /// <summary>The first grid line beyond the cell in which a polygon starts.</summary>
    private static float NextLine(ReadOnlySpan<Vector2> shape, int axis, float cell)
    {
        float least = float.MaxValue;
        foreach (var corner in shape) least = Math.Min(least, corner[axis]);
        return (MathF.Floor(least / cell + 0.001f) + 1) * cell;
    }

    /// <summary>Splits a convex polygon at a grid line and returns the number of corners of the lower part.</summary>
    private static int Split(ReadOnlySpan<Vector2> shape, int axis, float line, Span<Vector2> below, Span<Vector2> above, out int aboveCount)
    {
        int belowCount = 0;
        aboveCount = 0;
        for (int i = 0; i < shape.Length; i++)
        {
            Vector2 from = shape[i], to = shape[(i + 1) % shape.Length];
            float at = from[axis] - line, next = to[axis] - line;
            if (at <= 0) below[belowCount++] = from;
            if (at >= 0) above[aboveCount++] = from;
            if (at * next >= 0) continue;
            var cut = Vector2.Lerp(from, to, at / (at - next));
            below[belowCount++] = cut;
            above[aboveCount++] = cut;
        }
        // What only touches the line lies on one side of it.
        if (aboveCount < 3 || !HasWidth(above[..aboveCount], axis, line)) aboveCount = 0;
        return belowCount;
    }

    private static bool HasWidth(ReadOnlySpan<Vector2> shape, int axis, float line)
    {
        foreach (var corner in shape)
            if (corner[axis] > line + 0.0005f) return true;
        return false;
    }

    private void AddPiece(GroundPatch patch, string surface, Vector4 colour, ReadOnlySpan<Vector2> piece)
    {
        var grid = patch.IsFloor ? ground.Floors : ground.Heights;
        if (sketch.IsHidden)
        {
            Span<Vector3> places = stackalloc Vector3[piece.Length];
            for (int i = 0; i < piece.Length; i++) places[i] = PlaceAt(piece[^(i + 1)]);
            sketch.AddSolid(places, Surfaces.SubstanceOf(surface));
            return;
        }
        Span<Corner> corners = stackalloc Corner[piece.Length];
        bool isNatural = patch.Surface == Surfaces.Grass || (patch.Tint == GroundCover.SeaBed.Tint && !patch.IsFloor), hasRock = false;
        for (int i = 0; i < piece.Length; i++)
        {
            // Clockwise from above.
            var point = piece[^(i + 1)];
            var normal = NormalAt(grid, point, isNatural);
            float bareness = isNatural ? BarenessAt(point, normal) : -1;
            corners[i] = new(PlaceAt(point), normal, bareness, Math.Max(sand.At(point), Math.Clamp(1 + bareness / SoilAbove, 0, 1)));
            hasRock |= bareness > 0;
        }
        if (!hasRock)
        {
            AddFace(corners, surface, colour, patch.Surface);
            return;
        }
        Span<Corner> part = stackalloc Corner[2 * piece.Length];
        AddFace(Clip(corners, isBare: false, part), surface, colour, patch.Surface);
        AddFace(Clip(corners, isBare: true, part), isDistant ? surface : Surfaces.Rock, Cliff, Surfaces.Rock);

        Vector3 PlaceAt(Vector2 point) => new(point.X, grid.At(point) + patch.Lift, point.Y);
    }

    private float BarenessAt(Vector2 point, Vector3 normal)
        => steepest + TurfFray * Mottle.At(point, FineMottle) + RockFray * Mottle.At(point, RockMottle) - normal.Y;

    /// <summary>Clips a polygon to one side of the boundary between grass and rock.</summary>
    private static Span<Corner> Clip(ReadOnlySpan<Corner> piece, bool isBare, Span<Corner> part)
    {
        int count = 0;
        for (int i = 0; i < piece.Length; i++)
        {
            Corner from = piece[i], to = piece[(i + 1) % piece.Length];
            if (from.Bareness > 0 == isBare) part[count++] = from;
            if (from.Bareness > 0 == to.Bareness > 0) continue;
            float share = from.Bareness / (from.Bareness - to.Bareness);
            part[count++] = new(Vector3.Lerp(from.Place, to.Place, share), Vector3.Lerp(from.Normal, to.Normal, share).Unit(), 0, 1);
        }
        return part[..count];
    }

    private void AddFace(ReadOnlySpan<Corner> face, string surface, Vector4 colour, string weathersAs)
    {
        if (face.Length < 3) return;
        Span<Vector4> colours = stackalloc Vector4[face.Length];
        Span<Vector3> places = stackalloc Vector3[face.Length], normals = stackalloc Vector3[face.Length];
        for (int i = 0; i < face.Length; i++)
        {
            (places[i], normals[i]) = (face[i].Place, face[i].Normal);
            var point = new Vector2(places[i].X, places[i].Z);
            var plain = isMown && weathersAs == Surfaces.Grass
                ? Vector4.Lerp(colour, Mown, mowing?.ShareAt(point) ?? Mowing.MeanShare) : colour;
            if (weathersAs == Surfaces.Rock) plain = Vector4.Lerp(SoiledCliff, Cliff, Math.Clamp(face[i].Bareness / SoilBelow, 0, 1));
            colours[i] = plain * WeatherAt(point, weathersAs);
            // The shader of what lies under sand draws its ragged edge.
            if (surface is Surfaces.Grass or Surfaces.Paving) colours[i].W = 1 - face[i].Sand;
        }
        sketch.Ground(surface, places, normals, colours);
    }

    /// <summary>Weathering tint at a point: grass is lush here and parched there, stone is stained.</summary>
    private static Vector4 WeatherAt(Vector2 point, string surface)
    {
        float share = 0.5f + 0.28f * Mottle.At(point, WideMottle) + 0.22f * Mottle.At(point, FineMottle);
        return surface == Surfaces.Grass ? Vector4.Lerp(Lush, Parched, share) : Vector4.Lerp(Stained, Bleached, share);
    }

    private static Vector3 NormalAt(HeightGrid grid, Vector2 point, bool isNatural)
    {
        const float step = 4;
        float east = grid.At(point + new Vector2(step, 0)) - grid.At(point - new Vector2(step, 0));
        float north = grid.At(point + new Vector2(0, step)) - grid.At(point - new Vector2(0, step));
        // At the edge of a basin the grid drops like a cliff, which nobody sees.
        return !isNatural && MathF.Abs(east) + MathF.Abs(north) > 6 ? Vector3.UnitY : new Vector3(-east, 2 * step, -north).Unit();
    }

    private void AddKerb(Kerb kerb)
    {
        int pieces = Math.Max(1, (int)MathF.Ceiling(Vector2.Distance(kerb.From, kerb.To) / 3));
        var colour = GroundCover.Kerbstone.Tint.Darker(0.9f).Light;
        var towardsRoad = -Lines.Right(Vector2.Normalize(kerb.To - kerb.From));
        for (int i = 0; i < pieces; i++)
        {
            Vector2 from = Vector2.Lerp(kerb.From, kerb.To, i / (float)pieces), to = Vector2.Lerp(kerb.From, kerb.To, (i + 1f) / pieces);
            float low = ground.Heights.At(from), next = ground.Heights.At(to);
            sketch.Plate(Surfaces.Masonry, colour,
                [new(from.X, low + KerbFoot, from.Y), new(from.X, low + FootWays.KerbHeight, from.Y), new(to.X, next + FootWays.KerbHeight, to.Y),
                new(to.X, next + KerbFoot, to.Y)],
                new(towardsRoad.X, 0, towardsRoad.Y));
            AddDirt(new(from.X, low, from.Y), new(to.X, next, to.Y), new(towardsRoad.X, 0, towardsRoad.Y));
            AddJoint(new(from.X, low + FootWays.KerbHeight, from.Y), new(towardsRoad.X, 0, towardsRoad.Y));
        }
    }

    /// <summary>Adds the kerbs' collider, in which one wall stands for all the short pieces of a bend that hardly leave its line.</summary>
    private void AddKerbWalls(ReadOnlySpan<Kerb> kerbs)
    {
        while (kerbs.Length > 0)
        {
            int count = 1;
            while (count < kerbs.Length && kerbs[count].From == kerbs[count - 1].To && IsStraight(kerbs[..(count + 1)])) count++;
            Vector2 start = kerbs[0].From, end = kerbs[count - 1].To, towardsRoad = -Lines.Right(end - start);
            int pieces = Math.Max(1, (int)MathF.Ceiling(Vector2.Distance(start, end) / LongestWall));
            for (int i = 0; i < pieces; i++)
            {
                Vector2 from = Vector2.Lerp(start, end, i / (float)pieces), to = Vector2.Lerp(start, end, (i + 1f) / pieces);
                float low = ground.Heights.At(from), next = ground.Heights.At(to);
                Span<Vector3> wall =
                [
                    new(from.X, low + KerbFoot, from.Y), new(from.X, low + FootWays.KerbHeight, from.Y), new(to.X, next + FootWays.KerbHeight, to.Y),
                    new(to.X, next + KerbFoot, to.Y),
                ];
                if (Vector3.Dot(MeshSketch.NormalOf(wall), new(towardsRoad.X, 0, towardsRoad.Y)) < 0) wall.Reverse();
                sketch.AddSolid(wall);
            }
            kerbs = kerbs[count..];
        }

        static bool IsStraight(ReadOnlySpan<Kerb> bend)
        {
            Vector2 start = bend[0].From, way = bend[^1].To - start;
            if (way.Length() > LongestWall) return false;
            foreach (var kerb in bend)
                if (MathF.Abs(Lines.Cross(way, kerb.From - start)) > MostBend * way.Length()) return false;
            return true;
        }
    }

    /// <summary>Adds the joint between two kerbstones, without which a kerb that leads past the camera is one pale sheet.</summary>
    private void AddJoint(Vector3 edge, Vector3 towardsRoad)
    {
        Vector3 up = Vector3.UnitY, near = edge + JointLift, far = near - towardsRoad * GroundCutter.KerbWidth, along = Vector3.Cross(towardsRoad, up) * HalfJoint;
        sketch.Ground(Surfaces.Masonry, [near - along, far - along, far + along, near + along], [up, up, up, up], [Joint, Joint, Joint, Joint]);
    }

    /// <summary>Adds the dirt that rain washes against a kerb. Here and there it reaches further.</summary>
    private void AddDirt(Vector3 from, Vector3 to, Vector3 towardsRoad)
    {
        var up = Vector3.UnitY;
        sketch.Ground(Surfaces.WornAsphalt, [from + DirtLift, Rim(from), Rim(to), to + DirtLift], [up, up, up, up], [Dirt, Clean, Clean, Dirt]);

        Vector3 Rim(Vector3 kerb)
            => kerb + DirtLift + towardsRoad * float.Lerp(NarrowestDirt, WidestDirt, 0.5f + Mottle.At(new(kerb.X, kerb.Z), DirtMottle) / 2);
    }

    /// <summary>A quay wall of upright blocks with a coping of pale stone.</summary>
    private void AddQuay(QuayWall quay)
    {
        const float half = 0.35f, copingHeight = 0.16f;
        var aside = Lines.Right(Vector2.Normalize(quay.To - quay.From));
        Vector3 outwards = new(aside.X, 0, aside.Y), up = new(0, copingHeight, 0);
        Vector3 highFrom = new(quay.From.X, quay.HighFrom, quay.From.Y), highTo = new(quay.To.X, quay.HighTo, quay.To.Y);
        Vector3 lowFrom = new(quay.From.X, quay.LowFrom - 0.5f, quay.From.Y), lowTo = new(quay.To.X, quay.LowTo - 0.5f, quay.To.Y);
        sketch.Plate(Surfaces.Masonry, QuayStone, [lowFrom, highFrom, highTo, lowTo], outwards);
        Vector3 edge = outwards * half * 0.3f, back = -outwards * half;
        sketch.Plate(Surfaces.Masonry, Coping, [highFrom + edge + up, highFrom + back + up, highTo + back + up, highTo + edge + up], Vector3.UnitY);
        sketch.Plate(Surfaces.Masonry, Coping, [highFrom + edge, highFrom + edge + up, highTo + edge + up, highTo + edge], outwards);
        sketch.Plate(Surfaces.Masonry, Coping, [highFrom + back, highFrom + back + up, highTo + back + up, highTo + back], -outwards);
    }
}
