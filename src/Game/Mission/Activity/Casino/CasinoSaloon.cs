using System.Numerics;
using Halyard.City.Look;
using Halyard.City.Look.Landmarks.LanternRow;
using Halyard.City.Storage;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Location.Districts;
using Halyard.Game.Mission.Map;

namespace Halyard.Game.Mission.Activity.Casino;

/// <summary>Builds the saloon of the Even Keel as a location, always on the same evening.</summary>
internal static class CasinoSaloon
{
    /// <summary>Time of day: the lamps are on, and the sky has not lost its colour yet.</summary>
    private const float Evening = 18.9f;

    /// <summary>Metres from the middle of the map to its edges, and its size beside the city's.</summary>
    private const float MapHalfSide = 32, MapScale = 0.12f;

    private static readonly Vector3 Arrival = KeelSaloon.OnFloor(0, -18.6f) + Vector3.UnitY * 0.05f;

    /// <summary>Positions, directions and clips of the guests.</summary>
    private static readonly (float X, float Z, float Turn, string Doing)[] Guests =
    [
        // At the tables and the machines.
        (2.1f, -11.3f, 100, "Stand/Wait"), (5.6f, -13.6f, -50, "Stand/Talk"), (3.4f, -9.6f, 170, "SimpleMan/Coffe"),
        (2.2f, -5.4f, 60, "Stand/Wait"), (3.2f, -1.8f, 165, "Stand/Cheer"), (6.2f, 1.8f, 45, "Stand/Clap"), (5.4f, 5.6f, 130, "Stand/Wait"),
        (-7.1f, -12.5f, -90, "Stand/Wait"), (-7.1f, -8.7f, -90, "Stand/Quarrel"),
        // At the bar.
        (-5.1f, 1.4f, -80, "SimpleMan/Coffe"), (-5, 4.6f, -110, "Stand/Talk"), (-4.8f, 5.6f, -60, "Stand/Talk"),
        // Everyone ends up at the same wall.
        (7.3f, 11.2f, 40, "Stand/Dance"), (7.7f, 12.3f, 150, "Stand/Dance"), (6.2f, 17.8f, -60, "Stand/Dance"), (7.6f, 17.2f, 100, "Stand/Dance"), 
        (-3.9f, 11.3f, 60, "Stand/Dance"), (-4.6f, 17.4f, 60, "Stand/Clap"), (-5.3f, 12.4f, 75, "Stand/Clap"),
    ];

    public static SceneBlueprint Location
    {
        get
        {
            KeelSaloon? saloon = null;
            return new("CasinoLocation", scene => Build(scene, saloon!))
            {
                Prepare = async world =>
                {
                    var surfaces = new Surfaces(await world.Models.Load("city/surfaces"));
                    await world.Models.Load("city/grey_sack");
                    saloon = await Task.Run(() => new KeelSaloon(CityStore.ReadPlan(world.Content), surfaces));
                },
            };
        }
    }

    private static void Build(Scene scene, KeelSaloon saloon)
    {
        var root = scene.AddObject("Even Keel");
        root.Layer = scene.World.Layers[MissionLayers.Terrain];
        saloon.AddTo(root);
        root.Add(LocationMap.Of(saloon.Plan, MapHalfSide, MapScale));
        scene.AddObject("Surroundings").Add(new Surroundings { Places = [new(0, 2.6f, -14), new(0, 2.6f, 0), new(0, 2.6f, 14)] });
        scene.AddObject("Guests").Add(new StandingPlaces
        {
            Places = [.. Guests.Select(guest => new StandingPlace(KeelSaloon.OnFloor(guest.X, guest.Z), Rotations.Yaw(guest.Turn), [new(guest.Doing)]))],
        });
        scene.AddObject("District").Add(new LocationDistricts { DistrictPoints = [new(new("District/lantern"), Vector3.Zero)] });
        MapPlacesHelper.AddTo(scene, Arrival);
        scene.AddObject("Day").Add(new DayClock { FirstHour = Evening, StandsStill = true });
    }
}
