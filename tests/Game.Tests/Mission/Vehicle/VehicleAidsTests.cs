/*
 * Checks three helpers around vehicles: the driving statistic, the box sensor that looks for
 * obstacles, and the model that spins its wheels in the shop. The first two use vehicles on the
 * Track; the last is built from a bare model and watched frame by frame.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Tests.Mission.Vehicle;

public sealed class VehicleAidsTests
{
    [Fact]
    public void Only_a_way_on_wheels_or_legs_counts_as_driving()
    {
        using var track = new Track();
        var statistics = track.Yard.Find<IGameStatisticsManager>();
        string[] special = ["Mech", "Ball", "Tank", "Plane", "Helicopter"];
        string[] keys = [Track.Saloon, Track.SportsBike, Track.Bicycle, .. special.Select(name => "Vehicle/Special/" + name)];
        List<string> counted = [];
        foreach (string key in keys)
        {
            // The hero still sits in the vehicle before, and must be out of it to be put beside
            // the next, 20 m further on.
            track.Do(track.Yard.Actors.ResetActorToDefault);
            var place = Track.Start + new Vector3(20 * Array.IndexOf(keys, key), 0, 0);
            track.Yard.Put(place.X - 4, 0.05f, place.Z);
            track.Park(key, place);
            track.Do(() => track.Yard.Find<IDefaultPlayerActor>().ForceInteract(track.Status.VehicleID));
            track.Yard.Run(1.2);
            float before = statistics.GetRate(GameStatisticsType.Driving);
            // Setting the speed directly moves all kinds alike, without keys for each. The
            // distance check below proves that a kind missing from the list did move.
            track.Launch(40);
            track.Yard.Run(1);
            Assert.True(Vector3.Distance(track.Place, place) > 2, $"{key} did not move.");
            if (statistics.GetRate(GameStatisticsType.Driving) > before + 1) counted.Add(key);
        }
        Assert.Equal([Track.Saloon, Track.SportsBike, Track.Bicycle, "Vehicle/Special/Mech"], counted);
    }

    [Fact]
    public void A_sensor_sees_what_it_reaches_and_a_showroom_model_spins_up_anew_each_time()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive(Track.Saloon);
        yard.Build(Track.Start + new Vector3(0, 1, 7), Vector3.One);
        var box = ((CarInfo)track.Status.Info).FullStopForwardSensor;
        var sensor = new VehicleSensor(track.Vehicle.Transform, box, MissionLayers.TrafficObstacles(yard.World.Layers));
        Assert.False(sensor.IsBlocked);
        track.Park(Track.Saloon, Track.Start + Vector3.UnitZ * 11);
        yard.Frame();
        // The sensor was clear with a cube 7 m ahead; now a car stands at 11 m and the sensor
        // reaches further.
        sensor.ZExpand = 5;
        Assert.True(sensor.IsBlocked);

        ShopPreviewVehicle preview = null!;
        track.Do(() =>
        {
            var model = yard.World.Scenes.Active.AddObject("Preview");
            model.Add(new ModelRenderer { Model = yard.World.Models.Get(track.Status.Info.Model) });
            preview = ShopPreviewVehicle.AddTo(model);
        });
        var wheel = preview.RotationParts[3].RotationPartObject.Transform;
        Assert.InRange(TurnInAFrame(), 0.01, 1);
        yard.Run(10);
        // At 50 frames a second, 60 degrees a frame are 3,000 a second. Switching the object off
        // and on must bring the wheel back to a slow start.
        Assert.Equal(60, TurnInAFrame(), 0.5);
        preview.Object.IsActive = false;
        preview.Object.IsActive = true;
        Assert.InRange(TurnInAFrame(), 0.01, 1);

        float TurnInAFrame()
        {
            var before = wheel.Up;
            yard.Frame();
            return Vectors.Angle(before, wheel.Up);
        }
    }
}
