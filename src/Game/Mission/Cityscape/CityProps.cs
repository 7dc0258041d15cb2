using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Look;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>
/// Draws the city's props as instances, trees all at once and small things tile by tile, and reports their positions to the mission. A prop that is
/// knocked loose removes its instance, its light and its navmesh obstacle. Any thread may create it.
/// </summary>
internal sealed class CityProps : Component
{
    /// <summary>Distance that the eye may move before the copies that are in reach are chosen anew, in metres.</summary>
    private const float Stride = 15;

    private readonly CityContent city;
    private readonly (Tile? Tile, Thing[] Things, CopiesRenderer Copies)[] groups;
    private Vector2 chosenAt = new(float.MaxValue);

    public CityProps(CityContent city, CityCopies copies)
    {
        this.city = city;
        groups =
        [
            .. from tile in city.Tiles.Index()
               from alike in Gather(tile.Item.Things, areLasting: false)
               select ((Tile?)Tile.Of(tile.Index), alike.ToArray(), copies.MakeRenderer(alike)),
            .. from alike in Gather(city.Tiles.SelectMany(tile => tile.Things), areLasting: true)
               select ((Tile?)null, alike.ToArray(), copies.MakeRenderer(alike)),
        ];
    }

    public IEnumerable<PDOPlace> Places(StreetLights lights, CityWalkways walkways)
    {
        foreach (var (_, things, copies) in groups)
        {
            var kind = city.Plan.Things[things[0].Kind];
            foreach (var (index, thing) in things.Index())
            {
                yield return new(new(kind.Prop!), copies.Places[index], stands =>
                {
                    copies.SetHidden(index, !stands);
                    if (kind.Light is { } light) lights.SetLit(Vector3.Transform(light.Place, copies.Places[index]), stands);
                    walkways.SetStanding(thing, stands);
                });
            }
        }
    }

    protected override void OnCreate()
    {
        foreach (var (tile, _, copies) in groups)
        {
            copies.IsEnabled = tile == null;
            Object.Add(copies);
        }
    }

    protected override void OnLateFrame()
    {
        if (CityScenery.FindEye(World)?.Transform.Position is not { } place) return;
        var eye = new Vector2(place.X, place.Z);
        if (Vector2.Distance(eye, chosenAt) < Stride) return;
        chosenAt = eye;
        foreach (var (tile, _, copies) in groups) copies.IsEnabled = tile == null || tile.Value.DistanceTo(eye) < copies.Reach + Stride;
    }

    private IEnumerable<IGrouping<string, Thing>> Gather(IEnumerable<Thing> things, bool areLasting)
        => things.Where(thing => city.Plan.Things[thing.Kind] is { Prop: not null } kind && CityCopies.IsLasting(kind) == areLasting)
            .GroupBy(thing => thing.Kind);
}
