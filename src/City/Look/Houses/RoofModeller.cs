using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Models the roof of a building, both for the distant view and as ground to stand on.</summary>
internal readonly struct RoofModeller(MeshSketch sketch, Building building)
{
    private const float Parapet = 0.7f, ParapetWidth = 0.25f, Eaves = 0.5f, Fascia = 0.2f, FlagLength = 14;

    /// <summary>Signal flags as three rows of three fields: cross, border, bands, chequers, upright stripes.</summary>
    private static readonly string[] Flags = [".#.###.#.", "####.####", "###...###", "#.#.#.#.#", "#.##.##.#"];

    private static readonly PaintColour Deck = PaintColour.Parse("#c9aa84"), Felt = PaintColour.Parse("#7a7a78");

    private readonly FrontStyle style = FrontStyles.Of(building.Facade);

    /// <summary>Whether the undersides of eaves and the inner sides of parapets are left out, which nobody sees from afar.</summary>
    public bool IsDistant { get; init; }

    public void Add()
    {
        if (building.RoofHeight > 0) AddPitched();
        else AddFlat();
    }

    /// <summary>Covers any polygon, also a concave one.</summary>
    public static void AddLid(MeshSketch sketch, string surface, PaintColour colour, Vector2[] corners, float height)
    {
        if (corners.Length < 3) return;
        foreach (var (a, b, c) in EarCutter.Cut(corners))
            sketch.Plate(surface, colour.Light, [Raise(corners[a]), Raise(corners[b]), Raise(corners[c])], Vector3.UnitY);

        Vector3 Raise(Vector2 point) => new(point.X, height, point.Y);
    }

    private void AddPitched()
    {
        var faces = RoofShape.Over(building);
        var (side, sideColour) = BuildingModeller.SideOf(building);
        foreach (var face in faces)
            if (face.IsGable) sketch.Plate(side, sideColour.Light, face.Corners, new(face.Along.Y, 0, -face.Along.X));
        foreach (var face in building.HasEaves ? RoofShape.Over(WithEaves()) : faces)
        {
            if (face.IsGable) continue;
            // Tiles and slates can't lie flat.
            bool isLeaded = style.Roof != Surfaces.Sheets && style.Roof != Surfaces.Thatch && face.IsLevel;
            var (surface, colour) = isLeaded ? (Surfaces.FlatRoof, Paints.Lead.Towards(building.Tint, 0.3f)) : (style.Roof, building.Tint);
            sketch.Plate(surface, colour.Light, face.Corners, Vector3.UnitY);
            if (building.HasEaves && !face.IsLevel && !IsDistant) AddUnderside(face.Corners);
        }
    }

    /// <summary>The house enlarged by its eaves: a lower one whose slopes lie in the same planes.</summary>
    private Building WithEaves()
    {
        var corners = new Vector2[building.Corners.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 one = building.FrameOf((i + corners.Length - 1) % corners.Length).Outwards, other = building.FrameOf(i).Outwards;
            corners[i] = building.Corners[i] + (one + other) * Eaves / Math.Max(0.5f, 1 + Vector2.Dot(one, other));
        }
        const float drop = Eaves * RoofShape.Pitch;
        return building with { Corners = corners, Top = building.Top - drop, RoofHeight = building.RoofHeight + drop };
    }

    private void AddUnderside(Vector3[] slope)
    {
        var down = new Vector3(0, -Fascia, 0);
        var centre = Vector3.Zero;
        Span<Vector3> below = stackalloc Vector3[slope.Length];
        for (int i = 0; i < slope.Length; i++) (below[i], centre) = (slope[i] + down, centre + slope[i] / slope.Length);
        sketch.Plate(Surfaces.Paint, style.Trim.Light, below, -Vector3.UnitY);
        for (int i = 0; i < slope.Length; i++)
        {
            int next = (i + 1) % slope.Length;
            sketch.Plate(Surfaces.Paint, style.Trim.Light, [slope[i], slope[next], below[next], below[i]], (slope[i] + slope[next]) / 2 - centre);
        }
    }

    /// <summary>A flat roof behind a parapet.</summary>
    private void AddFlat()
    {
        bool isFlagged = style.Has(Feature.SignalFlags);
        if (isFlagged) AddFlags();
        else if (!style.Has(Feature.Terrace | Feature.Balustrade)) AddLid(sketch, Surfaces.FlatRoof, building.Tint.Towards(Felt, 0.7f), building.Corners, building.Top);
        else AddLid(sketch, IsDistant ? Surfaces.FlatRoof : Surfaces.Paving, Deck, building.Corners, building.Top);
        if (building.Form is BuildingForm.BackHouse || style.Has(Feature.Balustrade)) return;
        var colour = isFlagged ? building.Tint : style.Has(Feature.CurtainWall) ? Paints.White : building.Wall;
        for (int i = 0; i < building.Corners.Length; i++) AddParapet(building.FrameOf(i), colour, isFlagged);
    }

    private void AddParapet(WallFrame wall, PaintColour colour, bool isFlagged)
    {
        if (wall.Length < 0.1f) return;
        float low = building.Top, high = low + Parapet;
        string surface = style.Plain == Surfaces.Brick ? Surfaces.Brick : Surfaces.Paint;
        var shapes = new WallShapes(sketch, wall);
        const float front = WallShapes.Proud, back = -ParapetWidth;
        // The dockers want their colours seen from the street too.
        if (isFlagged) shapes.Panel(-front, wall.Length + front, low - Parapet, high, front, colour);
        else shapes.Panel(0, wall.Length, low, high, 0, colour, surface);
        if (IsDistant) return;
        Vector3 first = new(0, high, back), last = new(wall.Length, high, back);
        shapes.Face(colour, -WallShapes.Out, [first, last, last with { Y = low }, first with { Y = low }], surface);
        shapes.Face(style.Trim, WallShapes.Up, [first, last, last with { Z = front }, first with { Z = front }]);
    }

    /// <summary>Signal flags side by side along the longest wall, clipped to the outline of the roof.</summary>
    private void AddFlags()
    {
        const int fields = 3;
        var wall = building.FrameOf(building.LongestWall());
        Vector2 min = Vector2.Zero, max = Vector2.Zero;
        foreach (var corner in building.Corners) (min, max) = (Vector2.Min(min, OnRoof(corner)), Vector2.Max(max, OnRoof(corner)));
        int columns = fields * Math.Max(1, (int)MathF.Round((max.X - min.X) / FlagLength));
        var size = (max - min) / new Vector2(columns, fields);
        for (int i = 0; i < columns * fields; i++)
        {
            int column = i / fields, row = i % fields, flag = column / fields, lot = building.Seed / 3 + flag;
            var ink = flag % 2 == 0 ? building.Tint : Paints.Flags[lot % 3];
            bool isInked = Flags[lot % Flags.Length][row * fields + column % fields] == '#';
            var from = min + size * new Vector2(column, row);
            List<Vector2> area = [.. building.Corners];
            for (int axis = 0; axis < 2; axis++)
            {
                area = RoofShape.Cut(area, point => (OnRoof(point) - from)[axis]);
                area = RoofShape.Cut(area, point => (from + size - OnRoof(point))[axis]);
            }
            AddLid(sketch, Surfaces.FlatRoof, isInked ? ink : Paints.White.Darker(0.9f), [.. area], building.Top);
        }

        Vector2 OnRoof(Vector2 point) => new(Vector2.Dot(point - wall.From, wall.Along), -Vector2.Dot(point - wall.From, wall.Outwards));
    }
}
