using System.Numerics;
using Halyard.City.Look.Landmarks.PatiencePoint;
using Halyard.City.Look.Structures;
using Halyard.City.Storage;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Cityscape;
using Halyard.Game.Mission.Traffic.Metro;
using Halyard.Game.Tests.Mission.Hero;
using PlacedSite = Halyard.City.Blocks.PlacedSite;

namespace Halyard.Game.Tests.Mission.Cityscape;

public sealed class StructureTests
{
    private const int FramesPerSecond = 25;

    /// <summary>Of one landmark from near, and of all together from afar.</summary>
    private const int MostTrianglesNear = 60_000, MostTrianglesFar = 150_000;

    private static readonly string[] WithStairs =
    [
        "Fish Market", "Riggers' Hall", "Even Keel", "The Four Aunts", "Drydock terraces", "The Brig", "Patience Light", "Fence of the Hole",
        "The station formerly below Crown Hill", "Long Street", "Lantern Row", "Ballast Quay",
    ];

    [Fact]
    [NeedsCity]
    public void The_hero_walks_up_all_stairs_of_the_city()
    {
        using var city = EmptyCity();
        var ways = RootOf(city.World).AllBelow<WayUp>();
        Assert.Empty(WithStairs.Except(ways.Select(way => way.Object.Parent!.Name)));
        var failed = new List<string>();
        foreach (var way in ways)
        {
            var start = way.Points[0];
            city.Put(start.X, start.Y + 0.3f, start.Z);
            if (!way.Points.Skip(1).All(point => Reaches(city, point))) failed.Add($"{way.Object.Parent!.Name}: stuck at {city.Place:F1} in {city.Actor}");
            city.Press("W", areDown: false);
        }
        Assert.True(failed.Count == 0, string.Join('\n', failed));
    }

    [Fact]
    [NeedsCity]
    public void Whoever_comes_out_of_the_metro_walks_on_over_level_ground_and_to_a_pavement()
    {
        const float mostDrop = 2;
        using var city = EmptyCity();
        var people = CityStore.Load(city.World.Content).People;
        Vector3[] footways = [.. Enumerable.Range(0, people.Count).Select(i => people[i]).Where(point => !point.IsGuard).Select(point => point.Point)];
        var failed = new List<string>();
        foreach (var station in city.World.Scenes.FindComponent<MetroStationsHelper>()!.MetroStations)
            foreach (var outside in station.Entrances.Select(entrance => entrance.AnimateToExitPoint))
            {
                ComeOut();
                city.Hold("W", 2);
                if (MathF.Abs(city.Place.Y - outside.Position.Y) > mostDrop) failed.Add($"{station.Name}: from {outside.Position:F1} to {city.Place:F1}");
                ComeOut();
                // A bench may stand before one of them.
                if (!footways.OrderBy(point => Vector3.Distance(point, outside.Position)).Take(3).Any(point => Reaches(city, point)))
                    failed.Add($"{station.Name}: stuck at {city.Place:F1} on the way from {outside.Position:F1} to a pavement");
                city.Press("W", areDown: false);

                void ComeOut() => city.Put(outside.Position.X, outside.Position.Y, outside.Position.Z, outside.Rotation.ToEuler().Y);
            }
        Assert.True(failed.Count == 0, string.Join('\n', failed));
    }

    [Fact]
    [NeedsCity]
    public void The_beam_passes_every_twelve_seconds_at_night_and_gondolas_hang_straight_while_the_wheel_turns()
    {
        using var test = TestWorld.Launch("City");
        var world = test.World;
        var root = RootOf(world);
        var beam = root.FindBelow<LighthouseBeam>()!.Object.Get<StripRenderer>();
        var gondola = root.AllBelow<Turning>().First(part => part.Object.Name.StartsWith("gondola")).Transform;
        Run(hour: 12, seconds: 1);
        Assert.False(beam.IsEnabled);

        Run(hour: 23, seconds: 1);
        Vector3 first = Direction(), boarded = gondola.Position;
        Run(hour: 23, seconds: 6);
        Assert.InRange(Vectors.Angle(first, Direction()), 178, 180);
        Run(hour: 23, seconds: 6);
        Assert.InRange(Vectors.Angle(first, Direction()), 0, 2);
        Assert.True(Vector3.Distance(boarded, gondola.Position) > 10);
        Assert.InRange(Vectors.Angle(gondola.Up, Vector3.UnitY), 0, 0.2f);

        Vector3 Direction() => (beam.Points[^1].Position - beam.Points[0].Position).Flat();

        void Run(float hour, int seconds)
        {
            world.Picture.Hour = hour;
            for (int frame = 0; frame < seconds * FramesPerSecond; frame++) world.Frame(1.0 / FramesPerSecond);
        }
    }

    [Fact]
    [NeedsCity]
    public void Sunshades_on_the_beach_close_one_after_the_other_in_the_evening_and_open_again_by_day()
    {
        using var test = TestWorld.Launch("City");
        var world = test.World;
        var (open, closed) = (world.Models.Get("city/parasol"), world.Models.Get("city/parasol_closed"));
        var sunshades = world.Scenes.FindComponent<CityProps>()!.Object.AllBelow<CopiesRenderer>().ToLookup(copies => copies.Model);
        int all = sunshades[open].Sum(copies => copies.Places.Length), last = 0;
        Assert.NotEqual(0, all);
        for (float hour = 17; hour <= 23; hour += 0.1f)
        {
            int now = ClosedAt(hour);
            Assert.InRange(now - last, 0, all / 4);
            last = now;
        }
        Assert.Equal((all, 0), (last, ClosedAt(11)));

        int ClosedAt(float hour)
        {
            world.Picture.Hour = hour;
            world.Frame(1.0 / FramesPerSecond);
            int shown = sunshades[closed].Sum(copies => copies.Places.Length - copies.HiddenCount);
            Assert.Equal(all, shown + sunshades[open].Sum(copies => copies.Places.Length - copies.HiddenCount));
            return shown;
        }
    }

    [Fact]
    [NeedsCity]
    public void Landmarks_reach_the_ground_and_are_plain_from_afar()
    {
        using var test = TestWorld.Launch("City");
        var world = test.World;
        var city = CityStore.Load(world.Content);
        var models = RootOf(world).AllBelow<ModelRenderer>().Where(renderer => renderer.Model != null).ToLookup(renderer => renderer.Model!.Name,
            renderer => renderer.Model!);
        int far = 0;
        foreach (var site in city.Landmarks.Select(landmark => landmark.Plan).Where(site => site is { Lift: 0, Height: > 0 }))
        {
            var model = models[site.Name].First();
            float lowest = PlacedSite.At(site).Area.Outline.Min(corner => Math.Max(0, city.Ground.At(corner)));
            Assert.True(model.Bounds.Min.Y < lowest + 0.2f, $"{site.Name} ends {model.Bounds.Min.Y - lowest:F1} m above the ground.");
            Assert.InRange(model.Parts[0].Levels[0].Indices.Length / 3, 1, MostTrianglesNear);
            far += model.Parts[0].Levels[^1].Indices.Length / 3;
        }
        Assert.InRange(far, 1, MostTrianglesFar);
    }

    /// <summary>The city without people, traffic and the metro, which would take him at the foot of its stairs.</summary>
    private static Yard EmptyCity()
    {
        var city = Yard.City(FramesPerSecond);
        city.Run(0.5);
        city.Find<MetroManager>().IsEnabled = false;
        city.World.Commands.Run("crowd off");
        city.World.Commands.Run("traffic off");
        return city;
    }

    private static SceneObject RootOf(World world) => world.Scenes.FindComponent<NightLighting>()!.Object;

    /// <summary>Looks at a point and holds the key for ahead, as a player would. He may take four times as long as on flat ground.</summary>
    private static bool Reaches(Yard city, Vector3 point)
    {
        city.Press("W");
        for (float left = (2 + Vector3.Distance(city.Place, point) * 0.7f) * FramesPerSecond; left > 0; left--)
        {
            var way = point - city.Place;
            if (way.Flat().Length() < 0.55f && MathF.Abs(way.Y) < 0.6f) return true;
            city.World.Input.TurnView(new(Vectors.SignedAngle(city.Eye.Transform.Forward.Flat(), way.Flat(), Vector3.UnitY), 0));
            city.Frame();
        }
        return false;
    }
}
