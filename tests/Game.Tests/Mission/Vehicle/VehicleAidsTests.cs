using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Tests.Mission.Vehicle;

public sealed class VehicleAidsTests
{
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
