/*
 * Plays the hero through the metro of a running city and checks the outcome after timed stretches
 * of play. The one test first matches the scene's stations with the stops of the city's plan, then
 * rides from each station to the next, and ends with a death during a trip and a door that stays
 * barred. WalkIn brings him to a door by keys, Choose hands the manager a station id, and
 * AssertSeen checks the film, while the runs of the city between them let each stage play out.
 */
using System.Numerics;
using Halyard.City.Storage;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Traffic.Metro;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Traffic;

public sealed class MetroTests
{
    [Fact]
    [NeedsCity]
    public void Every_stop_takes_the_hero_in_and_lets_him_out_but_not_a_robot()
    {
        using var city = Yard.City(25);
        var metro = city.Find<MetroManager>();
        var films = city.Find<IFilmManager>();
        var stations = city.World.Scenes.FindComponent<MetroStationsHelper>()!.MetroStations;
        var stops = CityStore.Load(city.World.Content).Plan.Places.Where(place => place.Kind == "MetroStation").ToList();
        Assert.Equal(stops.Select(stop => stop.Name).Order(), stations.Select(station => station.Name).Order());
        // Heights are dropped and the plan's second coordinate is taken as world Z, so only ground
        // distance counts, up to 60 between a stop and its door.
        Assert.All(stops, stop => Assert.InRange(Vector3.Distance(stations.Single(station => station.Name == stop.Name).Entrances[0].EnterPoint.Position with { Y = 0 },
            new(stop.At.X, 0, stop.At.Y)), 0, 60));

        // Once round the line.
        for (int i = 0; i < stations.Length; i++)
        {
            var next = stations[(i + 1) % stations.Length];
            WalkIn(stations[i].Entrances[^1]);
            city.Run(0.5);
            AssertSeen();
            city.Run(4.5);
            Assert.False(city.Find<ICanvasManager>().IsSceneView, $"No map at {stations[i].Name}.");
            // An id of -5 must leave the current station as it was.
            Choose(-5);
            Assert.Equal(stations[i], metro.CurrentStation);
            Choose(next.Id);
            city.Run(5);
            AssertSeen();
            // By now 6.4 s have passed since the choice and he may still be 2.5 from the exit
            // point; a second later only 0.6 is allowed.
            city.Run(1.4);
            var outside = next.Entrances[0].AnimateToExitPoint.Position;
            // The film ends before he is there.
            Assert.True(Vector3.Distance(city.Place, outside) < 2.5f, $"He walks to {city.Place}, not to {outside}, at {next.Name}.");
            city.Run(1);
            Assert.False(metro.IsInMetro() || city.Player.Immortal());
            Assert.True(Vector3.Distance(city.Place, outside) < 0.6f, $"He stands at {city.Place}, not at {outside}, at {next.Name}.");
            // The view from behind him begins outside the door.
            Assert.InRange(next.Entrances[0].EnterPoint.ToLocal(city.World.Picture.MainEye!.Transform.Position).Z, 0, 2);
        }

        // Who dies on the way out stays where he fell.
        var door = stations.Single(station => station.Name == "Windrow Field").Entrances[0];
        WalkIn(door);
        city.Run(5);
        Choose(MapMark.StaticId);
        city.Do("die");
        city.Run(0.5);
        Assert.False(metro.IsInMetro() || films.Current != null);
        using (city.World.Enter()) city.Player.Resurrect();
        city.Run(3);

        city.World.Commands.Run("give Archetype/Transformer");
        city.Run(1);
        WalkIn(door);
        Assert.False(metro.IsInMetro());
        // Positive local Z is the outer side of the door, so he was kept out although WalkIn
        // pressed the same keys.
        Assert.True(door.IsBarred && door.EnterPoint.ToLocal(city.Place).Z > 0);

        void AssertSeen() => Assert.True(films.Current != null && city.Player.GetCurrentPlayerPresenter().GetTransform().Object.FindBelow<Renderer>()!.IsEnabled);

        void Choose(int id)
        {
            using var _ = city.World.Enter();
            metro.OnChangeStation(id);
        }

        void WalkIn(MetroEntrance entrance)
        {
            var start = entrance.AnimateToExitPoint.Position;
            city.Put(start.X, start.Y + 0.1f, start.Z, entrance.AnimateToEnterPoint.Rotation.ToEuler().Y);
            city.Hold("W", 1.6);
            // Walking up to the door must not be enough; the E that follows is what takes him in.
            Assert.False(metro.IsInMetro());
            city.Hold("E", 0.1);
        }
    }
}
