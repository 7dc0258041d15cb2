using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.Engine.Maths;

namespace Halyard.City.Look;

/// <summary>Models the parts of things that differ between instances: the posters on billboards, kiosks and shelters.</summary>
internal sealed class ThingModeller(MeshSketch sketch, CityContent city)
{
    private const string Newspaper = "Halyard Lantern";

    public void AddPosters(Thing thing)
    {
        if (city.Plan.Things[thing.Kind].Posters is not { } posters) return;
        var place = CityCopies.PlaceOf(thing, city);
        int number = thing.Seed;
        foreach (var poster in posters)
        {
            var facing = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(thing.Turn + poster.Turn));
            Choose(poster.Sort, number++).Hang(sketch, Vector3.Transform(new Vector3(poster.At), place), facing, poster.Width);
        }
    }

    private Poster Choose(PosterSort sort, int number) => sort switch
    {
        PosterSort.Advert => Poster.Advert(number),
        PosterSort.Bill => Poster.Bill(number),
        PosterSort.Headline => Poster.Headline(number),
        _ => Poster.Board(Array.FindIndex(city.Plan.Shops, shop => shop.Name == Newspaper)),
    };
}
