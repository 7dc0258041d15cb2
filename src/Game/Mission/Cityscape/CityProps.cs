using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Look;
using Halyard.Engine.Models;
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

    /// <summary>What stands closed on the beach at night, each with a model of its own for that.</summary>
    private static readonly string[] Sunshades = ["parasol", "towels"];

    private readonly CityContent city;
    private readonly Group[] groups;
    private Vector2 chosenAt = new(float.MaxValue);
    private (CopiesRenderer Copies, Model Open, Model Closed)[] sunshades = [];

    /// <param name="Tile">The tile on which the things stand; null for those of the whole city.</param>
    /// <param name="Posters">What hangs on each of them; empty where nothing does.</param>
    private sealed record Group(Tile? Tile, Thing[] Things, CopiesRenderer Copies, ModelRenderer[] Posters)
    {
        public void ShowPosters()
        {
            for (int i = 0; i < Posters.Length; i++) Posters[i].IsEnabled = Copies.IsEnabled && !Copies.IsHidden(i);
        }
    }

    public CityProps(CityContent city, CityCopies copies, TileModeller modeller)
    {
        this.city = city;
        groups =
        [
            .. from tile in city.Tiles.Index()
               from alike in Gather(tile.Item.Things, areLasting: false)
               select Make(Tile.Of(tile.Index), alike),
            .. from alike in Gather(city.Tiles.SelectMany(tile => tile.Things), areLasting: true)
               select Make(null, alike),
        ];

        Group Make(Tile? tile, IGrouping<string, Thing> alike)
        {
            bool hasPosters = city.Plan.Things[alike.Key].Posters != null;
            return new(tile, [.. alike], copies.MakeRenderer(alike), hasPosters ? [.. alike.Select(HangPosters)] : []);
        }

        ModelRenderer HangPosters(Thing thing) => new() { Model = modeller.MakePosters(thing), OwnsModel = true, GivesWay = true };
    }

    public IEnumerable<PDOPlace> Places(StreetLights lights, CityWalkways walkways)
    {
        foreach (var group in groups)
        {
            var (things, copies) = (group.Things, group.Copies);
            var kind = city.Plan.Things[things[0].Kind];
            Action<int, bool> setStanding = (index, stands) =>
            {
                copies.SetHidden(index, !stands);
                group.ShowPosters();
                if (kind.Light is { } light) lights.SetLit(Vector3.Transform(light.Place, copies.Places[index]), stands);
                walkways.SetStanding(things[index], stands);
            };
            for (int i = 0; i < things.Length; i++) yield return new(new(kind.Prop!), copies.Places[i], new(setStanding, i));
        }
    }

    protected override void OnCreate()
    {
        foreach (var group in groups)
        {
            group.Copies.IsEnabled = group.Tile == null;
            Object.Add(group.Copies);
            group.ShowPosters();
            foreach (var poster in group.Posters) Object.Add(poster);
        }
        var closed = Sunshades.ToDictionary(kind => kind, kind => World.Models.Get($"city/{kind}_closed"));
        sunshades = [.. groups.Where(group => closed.ContainsKey(group.Things[0].Kind))
            .Select(group => (group.Copies, group.Copies.Model, closed[group.Things[0].Kind]))];
    }

    protected override void OnLateFrame()
    {
        bool isNight = SunPath.At(World.Picture.Hour).Y < 0;
        foreach (var (copies, open, closed) in sunshades) copies.Model = isNight ? closed : open;
        if (CityScenery.FindEye(World)?.Transform.Position is not { } place) return;
        var eye = new Vector2(place.X, place.Z);
        if (Vector2.Distance(eye, chosenAt) < Stride) return;
        chosenAt = eye;
        foreach (var group in groups)
        {
            group.Copies.IsEnabled = group.Tile == null || group.Tile.Value.DistanceTo(eye) < group.Copies.Reach + Stride;
            group.ShowPosters();
        }
    }

    private IEnumerable<IGrouping<string, Thing>> Gather(IEnumerable<Thing> things, bool areLasting)
        => things.Where(thing => city.Plan.Things[thing.Kind] is { Prop: not null } kind && CityCopies.IsLasting(kind) == areLasting)
            .GroupBy(thing => thing.Kind);
}
