using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;
using Halyard.Engine.Models;

namespace Halyard.City.Look;

/// <summary>Draws the city as a map: what one needs to find the way, in the colours of the place.</summary>
public static class MapPainter
{
    private static readonly Colour Sea = Colour.Parse("#5f9fb4"), Road = Colour.Parse("#fbf6e8"), Rail = Colour.Parse("#4b6f9c"), Pavement = Colour.Parse("#ddd3bd"),
        Crown = Colour.Parse("#6f9a55");

    /// <summary>Shapes that hide what one looks for, or that nobody has seen yet.</summary>
    private static readonly HashSet<string> Unseen = ["fence", "upper"];

    public static Image Paint(CityContent city, int side)
    {
        var canvas = new MapCanvas(side, Sea);
        foreach (var tile in city.Tiles)
            foreach (var patch in tile.Ground.Patches)
                if (patch.Tint != GroundCover.SeaBed.Tint) Fill(patch.Points, patch.Triangles, ColourOf(patch));
        foreach (var sheet in city.Water) Fill(sheet.Mesh.Points, sheet.Mesh.Triangles, Sea);
        foreach (var tile in city.Tiles)
            foreach (var thing in tile.Things)
                if (city.Plan.Things[thing.Kind].Crown is > 0 and var radius) Disc(thing.At, radius * thing.Size, Crown);
        foreach (var tile in city.Tiles)
            foreach (var building in tile.Buildings) AddHouse(building);
        foreach (var deck in city.Decks)
            AddDeck(deck);
        foreach (var landmark in city.Landmarks)
            if (!Unseen.Contains(landmark.Plan.Shape)) AddLandmark(landmark.Plan);
        return new() { Name = "map", Width = side, Height = side, Pixels = canvas.Develop() };

        void Fill(Vector2[] points, int[] triangles, Colour colour)
        {
            for (int i = 0; i < triangles.Length; i += 3)
                canvas.Fill([points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]]], colour);
        }

        void Disc(Vector2 middle, float radius, Colour colour)
        {
            Span<Vector2> corners = stackalloc Vector2[24];
            for (int i = 0; i < corners.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners.Length);
                corners[i] = middle + new Vector2(cos, sin) * radius;
            }
            canvas.Fill(corners, colour);
        }

        void AddHouse(Building house)
        {
            // Its own shadow lifts it off the ground.
            var (roof, shadow) = (house.Tint.Towards(Colour.White, 0.15f), new Vector2(1.2f, -1.2f));
            var cut = EarCutter.Cut(house.Corners);
            foreach (var (a, b, c) in cut) canvas.Fill([house.Corners[a] + shadow, house.Corners[b] + shadow, house.Corners[c] + shadow], roof.Darker(0.55f));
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
                canvas.Fill([from - aside, from + aside, to + aside, to - aside], deck.IsRail ? Rail : deck.IsPier ? Pavement : Road);
            }
        }

        void AddLandmark(SitePlan site)
        {
            var outline = PlacedSite.At(site).Area.Triangulate();
            Fill(outline.Points, outline.Triangles, site.Paint.Towards(Colour.White, 0.1f));
        }
    }

    private static Colour ColourOf(GroundPatch patch) => patch.Surface switch
    {
        Surfaces.Asphalt or Surfaces.Cobbles => Road,
        Surfaces.Paving or Surfaces.Hardstanding or Surfaces.Masonry => Pavement,
        Surfaces.Grass => patch.Tint.Towards(Colour.Parse("#a9c47c"), 0.6f),
        _ => patch.Tint,
    };
}
