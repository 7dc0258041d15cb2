using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Look;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Crowd;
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
    private Sunshade[] sunshades = [];

    /// <summary>Which of the sunshades are closed, a bit for each of <see cref="Shifts"/>; null where it must be found out anew.</summary>
    private int? closedShifts;

    /// <summary>Sunshades that open and close at the same minute. Some are always a little later than others.</summary>
    private const int Shifts = 16;

    /// <summary>Hours between the first sunshade that closes and the last.</summary>
    private const float ClosingTime = 0.8f;

    /// <summary>Sunshades of one kind on a tile: each is drawn by one of the two, or by none if it was knocked over.</summary>
    private sealed record Sunshade(Group Group, CopiesRenderer Closed)
    {
        public void Show(int closedShifts)
        {
            for (int i = 0; i < Group.Things.Length; i++)
            {
                if (Group.Copies.IsHidden(i) && Closed.IsHidden(i)) continue;
                bool isClosed = (closedShifts >> Group.Things[i].Seed % Shifts & 1) != 0;
                Group.Copies.SetHidden(i, isClosed);
                Closed.SetHidden(i, !isClosed);
            }
            Enable();
        }

        public void Enable() => Closed.IsEnabled = Group.Copies.IsEnabled && Closed.HiddenCount < Closed.Places.Length;
    }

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

    /// <summary>The places of all props, with others behind them. PERF: one array of the right size, or tens of megabytes would be left behind.</summary>
    public PDOPlace[] Places(StreetLights lights, CityWalkways walkways, StandingPlaces seats, PDOPlace[] others)
    {
        var places = new PDOPlace[groups.Sum(group => group.Things.Length) + others.Length];
        int count = 0;
        foreach (var group in groups)
        {
            World.Interlude.Offer();
            var (things, copies) = (group.Things, group.Copies);
            var kind = city.Plan.Things[things[0].Kind];
            Action<int, bool> setStanding = (index, stands) =>
            {
                copies.SetHidden(index, !stands);
                if (Array.Find(sunshades, other => other.Group == group) is { } sunshade)
                {
                    sunshade.Closed.SetHidden(index, true);
                    closedShifts = null;
                }
                group.ShowPosters();
                if (kind.Light is { } light) lights.SetLit(Vector3.Transform(light.Place, copies.Places[index]), stands);
                walkways.SetStanding(things[index], stands);
                seats.SetStanding(things[index], stands);
            };
            for (int i = 0; i < things.Length; i++) places[count++] = new(new(kind.Prop!), copies.Places[i], new(setStanding, i));
        }
        others.CopyTo(places, count);
        return places;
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
        foreach (var group in groups.Where(group => closed.ContainsKey(group.Things[0].Kind)))
        {
            var copies = group.Copies;
            var folded = new CopiesRenderer
            {
                Model = closed[group.Things[0].Kind], Places = copies.Places, Tints = copies.Tints,
                Reach = copies.Reach, Stem = copies.Stem, CastsShadow = copies.CastsShadow,
            };
            for (int i = 0; i < copies.Places.Length; i++) folded.SetHidden(i, true);
            folded.IsEnabled = false;
            Object.Add(folded);
            sunshades = [.. sunshades, new(group, folded)];
        }
    }

    protected override void OnLateFrame()
    {
        int nowClosed = 0;
        for (int i = 0; i < Shifts; i++)
            if (SunPath.At(World.Picture.Hour - ClosingTime * i / Shifts).Y < 0) nowClosed |= 1 << i;
        if (nowClosed != closedShifts)
        {
            closedShifts = nowClosed;
            foreach (var sunshade in sunshades) sunshade.Show(nowClosed);
        }
        if (World.Picture.PlayEye?.Transform.Position is not { } place) return;
        var eye = new Vector2(place.X, place.Z);
        if (Vector2.Distance(eye, chosenAt) < Stride) return;
        chosenAt = eye;
        foreach (var group in groups)
        {
            group.Copies.IsEnabled = group.Tile == null || group.Tile.Value.DistanceTo(eye) < group.Copies.Reach + Stride;
            group.ShowPosters();
        }
        foreach (var sunshade in sunshades) sunshade.Enable();
    }

    private IEnumerable<IGrouping<string, Thing>> Gather(IEnumerable<Thing> things, bool areLasting)
        => things.Where(thing => city.Plan.Things[thing.Kind] is { Prop: not null } kind && CityCopies.IsLasting(kind) == areLasting)
            .GroupBy(thing => thing.Kind);
}
