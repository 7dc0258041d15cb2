/*
 * Builds a building's roof into a mesh sketch: slopes and gables if it has a roof height,
 * otherwise a flat floor with a parapet or painted signal flags. Pitched roofs take their faces
 * from RoofShape, and those with eaves ask it a second time with a widened copy of the building.
 * Flat roofs lie at building.Top and are cut into triangles by AddLid, or into fields by AddFlags
 * if they have four corners.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Houses;

/// <summary>The roof of a building as one sees it from far away, and as one stands on it.</summary>
internal readonly struct RoofModeller(MeshSketch sketch, Building building)
{
    private const float Parapet = 0.7f, ParapetWidth = 0.25f, Eaves = 0.5f, Fascia = 0.2f, FlagLength = 14;

    /// <summary>Signal flags as three rows of three fields: cross, border, bands, chequers, upright stripes.</summary>
    private static readonly string[] Flags = [".#.###.#.", "####.####", "###...###", "#.#.#.#.#", "#.##.##.#"];

    private readonly FrontStyle style = FrontStyles.Of(building.Facade);

    public void Add()
    {
        if (building.RoofHeight > 0) AddPitched();
        else AddFlat();
    }

    /// <summary>Covers any outline, also one with inward corners.</summary>
    public static void AddLid(MeshSketch sketch, string surface, Colour colour, Building building)
    {
        var corners = building.Corners;
        // Ear cutting gives triangles that stay inside the outline, which a fan from one corner
        // wouldn't do at inward corners.
        foreach (var (a, b, c) in EarCutter.Cut(corners)) sketch.Plate(surface, colour.Light, [Raise(corners[a]), Raise(corners[b]), Raise(corners[c])], Vector3.UnitY);

        Vector3 Raise(Vector2 point) => new(point.X, building.Top, point.Y);
    }

    private void AddPitched()
    {
        var faces = RoofShape.Over(building);
        var (side, sideColour) = BuildingModeller.SideOf(building);
        // Gables come from the building as it is, so they stay flush with its walls; only the
        // slopes below are taken from the widened one.
        foreach (var face in faces)
            if (face.IsGable) sketch.Plate(side, sideColour.Light, face.Corners, new(face.Along.Y, 0, -face.Along.X));
        foreach (var face in building.HasEaves ? RoofShape.Over(WithEaves()) : faces)
        {
            if (face.IsGable) continue;
            // Tiles and slates can't lie flat.
            bool isLeaded = style.Roof != Surfaces.Sheets && style.Roof != Surfaces.Thatch && IsLevel(face.Corners);
            sketch.Plate(isLeaded ? Surfaces.Sheets : style.Roof, (isLeaded ? Paints.Lead.Towards(building.Tint, 0.3f) : building.Tint).Light, face.Corners, Vector3.UnitY);
            // Level pieces get no underside, since they lie at the top and don't overhang.
            if (building.HasEaves && !IsLevel(face.Corners)) AddUnderside(face.Corners);
        }
    }

    private static bool IsLevel(Vector3[] corners)
    {
        foreach (var corner in corners)
            if (Math.Abs(corner.Y - corners[0].Y) > 0.05f) return false;
        return true;
    }

    /// <summary>A larger, lower house whose slopes lie in the same planes.</summary>
    private Building WithEaves()
    {
        var corners = new Vector2[building.Corners.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            // The walls that meet in corner i: the one before it, wrapping round at 0, and the one
            // that starts there.
            Vector2 one = building.FrameOf((i + corners.Length - 1) % corners.Length).Outwards, other = building.FrameOf(i).Outwards;
            // Moves both walls out by Eaves. At a right angle the dot product is 0 and the corner
            // moves 0.5 m along each normal; on a straight line it is 1 and the doubled normal is
            // halved again. The lower limit of 0.5 keeps very sharp corners from shooting far out.
            corners[i] = building.Corners[i] + (one + other) * Eaves / Math.Max(0.5f, 1 + Vector2.Dot(one, other));
        }
        // What the top loses the roof height gains, so the ridge stays where it was and the slopes
        // only run further down.
        const float drop = Eaves * RoofShape.Pitch;
        return building with { Corners = corners, Top = building.Top - drop, RoofHeight = building.RoofHeight + drop };
    }

    private void AddUnderside(Vector3[] slope)
    {
        var down = new Vector3(0, -Fascia, 0);
        var centre = Vector3.Zero;
        Span<Vector3> below = stackalloc Vector3[slope.Length];
        // Each corner adds its share to the mean, so centre is complete only after the loop.
        for (int i = 0; i < slope.Length; i++) (below[i], centre) = (slope[i] + down, centre + slope[i] / slope.Length);
        sketch.Plate(Surfaces.Paint, style.Trim.Light, below, -Vector3.UnitY);
        for (int i = 0; i < slope.Length; i++)
        {
            int next = (i + 1) % slope.Length;
            // The rim faces away from the middle of the slope, whatever the order of the corners.
            sketch.Plate(Surfaces.Paint, style.Trim.Light, [slope[i], slope[next], below[next], below[i]], (slope[i] + slope[next]) / 2 - centre);
        }
    }

    /// <summary>A floor to walk on behind a low wall.</summary>
    private void AddFlat()
    {
        bool isFlagged = style.Has(Feature.SignalFlags);
        // OnRoof can only divide four corners; flagged houses with another outline get a plain lid
        // in their tint.
        if (isFlagged && building.Corners.Length == 4) AddFlags();
        else if (isFlagged) AddLid(sketch, Surfaces.FlatRoof, building.Tint, building);
        else if (style.Has(Feature.Terrace | Feature.Balustrade)) AddLid(sketch, Surfaces.FlatRoof, Colour.Parse("#d8bf94"), building);
        else AddLid(sketch, Surfaces.FlatRoof, building.Tint.Towards(new(0.48f, 0.48f, 0.47f), 0.7f), building);
        // The floor is already laid here, so these roofs go without the low wall only.
        if (building.Form is BuildingForm.BackHouse || style.Has(Feature.Balustrade)) return;
        var colour = isFlagged ? building.Tint : style.Has(Feature.CurtainWall) ? Paints.White : building.Wall;
        for (int i = 0; i < building.Corners.Length; i++) AddParapet(building.FrameOf(i), colour, isFlagged);
    }

    private void AddParapet(WallFrame wall, Colour colour, bool isFlagged)
    {
        // A wall this short has no useful direction and would give slivers.
        if (wall.Length < 0.1f) return;
        float low = building.Top, high = low + Parapet;
        string surface = style.Plain == Surfaces.Brick ? Surfaces.Brick : Surfaces.Paint;
        // The dockers want their colours seen from the street too.
        if (isFlagged) new WallShapes(sketch, wall).Panel(-WallShapes.Proud, wall.Length + WallShapes.Proud, low - 0.7f, high, WallShapes.Proud, colour);
        else new WallShapes(sketch, wall).Panel(0, wall.Length, low, high, 0, colour, surface);
        // With its ends swapped the wall's frame looks inwards, so the same call gives the inner
        // face, ParapetWidth behind the outer one.
        new WallShapes(sketch, new(wall.To, wall.From)).Panel(0, wall.Length, low, high, ParapetWidth, colour, surface);
        sketch.Plate(Surfaces.Paint, style.Trim.Light,
            [wall.At(0, high, WallShapes.Proud), wall.At(0, high, -ParapetWidth), wall.At(wall.Length, high, -ParapetWidth), wall.At(wall.Length, high, WallShapes.Proud)], Vector3.UnitY);
    }

    private void AddFlags()
    {
        // Whole flags of roughly FlagLength along the longest wall: 50 m gives 4 of 12.5 m, and 6
        // m rounds to 0 but still gets one.
        int first = building.LongestWall(), count = Math.Max(1, (int)MathF.Round(building.FrameOf(first).Length / FlagLength));
        for (int flag = 0; flag < count; flag++)
        {
            // Neighbouring flags take successive patterns. It must not be negative, as its
            // remainder serves as an index.
            int lot = building.Seed / 3 + flag;
            var field = flag % 2 == 0 ? building.Tint : Paints.Flags[lot % 3];
            var ground = lot % 3 == 0 && field.Red < 0.88f ? Paints.Yellow : Paints.White.Darker(0.9f);
            for (int i = 0; i < 9; i++)
            {
                // Column is i % 3, row is i / 3 in whole numbers, and only then are they made
                // shares. For flag 1 of 4 and i = 5 that is column 2, row 1: left 0.417, right
                // 0.5, near 0.333, far 0.667.
                float left = (flag + i % 3 / 3f) / count, right = left + 1f / (3 * count), near = i / 3 / 3f, far = near + 1 / 3f;
                sketch.Plate(Surfaces.FlatRoof, (Flags[lot % Flags.Length][i] == '#' ? field : ground).Light,
                    [OnRoof(first, left, near), OnRoof(first, right, near), OnRoof(first, right, far), OnRoof(first, left, far)], Vector3.UnitY);
            }
        }
    }

    /// <summary>By shares of a four-cornered roof, along a wall and away from it.</summary>
    private Vector3 OnRoof(int wall, float along, float across)
    {
        var corners = building.Corners;
        // Blends along the chosen wall and along the one opposite, then between the two. The
        // opposite corners are taken in reverse, wall + 3 before wall + 2, because the outline
        // runs round; otherwise the fields would cross over. It also fits outlines that aren't
        // rectangles.
        var point = Vector2.Lerp(
            Vector2.Lerp(corners[wall], corners[(wall + 1) % 4], along), Vector2.Lerp(corners[(wall + 3) % 4], corners[(wall + 2) % 4], along), across);
        return new(point.X, building.Top, point.Y);
    }
}
