using Halyard.City.Blocks;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>A height map of the tops of ground, houses, landmarks and bridges, for whatever flies over the city.</summary>
public static class Roofs
{
    /// <summary>Metres by which each of them is made wider: the distance that a helicopter keeps to every wall.</summary>
    public const float Margin = 7;

    internal static HeightGrid Find(CityContent city)
    {
        var roofs = new HeightGrid();
        for (int i = 0; i < HeightGrid.Count; i++) roofs[i] = MathF.Max(0, city.Ground.Heights[i]);
        foreach (var building in city.Buildings) Raise(building.Outline, building.Top + building.RoofHeight);
        foreach (var (site, ground) in city.Landmarks) Raise(PlacedSite.At(site).Area, ground + site.Height);
        foreach (var deck in city.Decks)
            if (!deck.IsTunnel) Raise(Area.Strip(deck.Course, deck.HalfWidth), deck.Line.Max(point => point.Y));
        return roofs;

        void Raise(Area outline, float top)
        {
            var wide = outline.Grow(Margin);
            foreach (int i in HeightGrid.Between(wide.Min, wide.Max))
                if (roofs[i] < top && wide.Contains(HeightGrid.PlaceOf(i))) roofs[i] = top;
        }
    }
}
