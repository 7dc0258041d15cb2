using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;
using Halyard.Engine.Models;

namespace Halyard.City.Look;

/// <summary>Renders the city as a map image.</summary>
public static class MapPainter
{
    /// <summary>Distance in metres by which a tile's houses and trees may reach beyond it.</summary>
    private const float Overhang = 80;

    /// <summary>Renders a square of the city around a centre. Any thread may call it.</summary>
    /// <param name="aloft">What hangs above the city and hides it.</param>
    public static Image Paint(CityContent city, Vector2 middle, float halfSide, int side, MapInk ink, FloorPlan? aloft = null)
    {
        using var canvas = new MapRaster(middle, halfSide, side, ink.Sea);
        var tiles = city.Tiles.Where((_, index) => Vector2.Abs(Tile.Of(index).Centre - middle) is var way
            && Math.Max(way.X, way.Y) < halfSide + Tile.Size / 2 + Overhang).ToArray();
        foreach (var tile in tiles)
            foreach (var patch in tile.Ground.Patches)
                if (patch.Use.HasFlag(GroundUse.Near) && patch.Tint != GroundCover.SeaBed.Tint) Fill(patch.Points, patch.Triangles, ColourOf(patch, ink));
        foreach (var sheet in city.Water) Fill(sheet.Mesh.Points, sheet.Mesh.Triangles, ink.Sea);
        foreach (var tile in tiles)
            foreach (var thing in tile.Things)
                if (city.Plan.Things[thing.Kind].Crown is > 0 and var radius) Disc(thing.At, radius * thing.Size, ink.Tree);
        foreach (var tile in tiles)
            foreach (var building in tile.Buildings) AddHouse(building);
        foreach (var deck in city.Decks)
            AddDeck(deck);
        foreach (var landmark in city.Landmarks)
            // A fence would hide its pit, and what hangs in the air, the city.
            if (landmark.Plan is { Pit: null, Aloft: null }) AddLandmark(landmark.Plan);
        aloft?.PaintOn(canvas, ink);
        return new() { Name = "map", Width = side, Height = side, Pixels = canvas.Develop() };

        void Fill(Vector2[] points, int[] triangles, PaintColour colour)
        {
            for (int i = 0; i < triangles.Length; i += 3)
                canvas.Fill([points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]]], colour);
        }

        void Disc(Vector2 centre, float radius, PaintColour colour)
        {
            Span<Vector2> corners = stackalloc Vector2[24];
            for (int i = 0; i < corners.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners.Length);
                corners[i] = centre + new Vector2(cos, sin) * radius;
            }
            canvas.Fill(corners, colour);
        }

        void AddHouse(Building house)
        {
            // Its own shadow lifts it off the ground.
            var (roof, shadow) = (ink.House.Towards(house.Tint, ink.OwnColour), new Vector2(0.8f, -0.8f));
            var cut = EarCutter.Cut(house.Corners);
            foreach (var (a, b, c) in cut) canvas.Fill([house.Corners[a] + shadow, house.Corners[b] + shadow, house.Corners[c] + shadow], roof.Darker(0.8f));
            foreach (var (a, b, c) in cut) canvas.Fill([house.Corners[a], house.Corners[b], house.Corners[c]], roof);
        }

        void AddDeck(RoadDeck deck)
        {
            for (int i = 1; i < deck.Line.Length; i++)
            {
                // Under the hill the road is a dashed line.
                if (deck.IsTunnel && deck.Land[i] - deck.Line[i].Y > RoadDeck.TunnelCover && i % 3 != 0) continue;
                Vector2 from = deck.Course[i - 1], to = deck.Course[i];
                var aside = Lines.Right(Vector2.Normalize(to - from)) * deck.HalfWidth;
                canvas.Fill([from - aside, from + aside, to + aside, to - aside], deck.IsRail ? ink.Rail : deck.IsPier ? ink.Pavement : ink.Road);
            }
        }

        void AddLandmark(SitePlan site)
        {
            var outline = PlacedSite.At(site).Area.Triangulate();
            Fill(outline.Points, outline.Triangles, ink.Landmark.Towards(site.Paint, ink.OwnColour));
        }
    }

    private static PaintColour ColourOf(GroundPatch patch, MapInk ink) => patch.Surface switch
    {
        Surfaces.Asphalt or Surfaces.Cobbles => ink.Road,
        Surfaces.Paving or Surfaces.Hardstanding or Surfaces.Masonry => ink.Pavement,
        Surfaces.Grass => ink.Grass.Towards(patch.Tint, ink.OwnColour),
        _ => ink.Pavement.Towards(patch.Tint, ink.OwnColour),
    };
}
