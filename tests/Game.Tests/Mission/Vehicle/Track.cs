using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>The whole game with a runway beside its yard, and vehicles on it.</summary>
internal sealed class Track : IDisposable
{
    public const string Saloon = "Vehicle/Car/SedanB", Police = "Vehicle/Car/Police/Police", SportsBike = "Vehicle/Moto/Sport",
        Bicycle = "Vehicle/Bicycle/City";

    /// <summary>The runway goes on for 2,400 m from here.</summary>
    public static readonly Vector3 Start = new(600, 0, -1200);

    private readonly IDialableManager[] managers;

    public Track(double framesPerSecond = 50, params Component[] neighbours) : this(new Yard(framesPerSecond, null, neighbours))
        => Yard.Build(new(600, -1, 0), new(900, 2, 2600));

    public Track(Yard yard)
    {
        (Yard, Depot) = (yard, yard.Find<VehicleDepot>());
        using var _ = yard.World.Enter();
        managers = [.. SceneContext.Instance.GetBeans<IDialableManager>()];
    }

    public Yard Yard { get; }
    public VehicleDepot Depot { get; }

    /// <summary>The state of the vehicle that was made last.</summary>
    public VehicleStatus Status { get; private set; } = null!;

    /// <summary>That vehicle, whoever holds it now.</summary>
    public VehicleContainer Vehicle => Depot.Find(Status.VehicleID) ?? throw new InvalidOperationException("The vehicle is gone.");

    public CarVehicleParent Car => ((CarPresenter)Vehicle.Presenter).Vehicle;
    public Vector3 Place => Vehicle.Transform.Position;
    public float Kmh => Vector3.Dot(Vehicle.Body.Velocity, Vehicle.Transform.Forward) * CarDriver.MsecToKmh;
    public float Tilt => Vectors.Angle(Vehicle.Transform.Up, Vector3.UnitY);
    public float NoseUp => float.RadiansToDegrees(MathF.Asin(Vehicle.Transform.Forward.Y));
    public float LeanRight => float.RadiansToDegrees(MathF.Asin(-Vehicle.Transform.Right.Y));
    public float Heading => Numbers.TurnBetween(0, Vehicle.Transform.Euler.Y);

    /// <summary>Degrees by which the tail hangs out in a turn to the right.</summary>
    public float Drift => Car.LocalVelocity.Length() < 2 ? 0
        : float.RadiansToDegrees(MathF.Atan2(Car.LocalAngularVel.Y * Vehicle.Info.VehicleDimensions.Z * 0.3f - Car.LocalVelocity.X,
            Car.LocalVelocity.Z));

    /// <summary>How many claim its id.</summary>
    public int Holders => HoldersOf(Status.VehicleID);

    public int HoldersOf(int id) => managers.Count(manager => manager.IsContainsParentId(id));

    public VehicleStatus Make(string key, Vector3 place, float yaw = 0)
        => Status = Depot.Create(Depot.Database.GetInfo<VehicleInfo>(key), place, Rotations.Yaw(yaw));

    public void Park(string key, Vector3 place, float yaw = 0) => Do(() => Depot.Park(Make(key, place, yaw)));

    /// <summary>Puts the hero at the wheel of a new vehicle at once, and waits until he may get out again.</summary>
    public void Drive(string key, Vector3? place = null, float yaw = 0) => Drive<CarPlayerActor>(key, place, yaw);

    public void Drive<T>(string key, Vector3? place = null, float yaw = 0)
    {
        var at = place ?? Start;
        Do(Yard.Actors.ResetActorToDefault);
        Yard.Put(at.X - 4, at.Y + 0.05f, at.Z);
        Park(key, at, yaw);
        Do(() => Yard.Find<IDefaultPlayerActor>().ForceInteract(Status.VehicleID));
        Yard.Run(1.2);
        Assert.Equal(typeof(T).Name, Yard.Actor);
    }

    /// <summary>Lays a lake over the runway.</summary>
    public void Flood(float surface, float width) => Do(() =>
    {
        var lake = Yard.World.Scenes.Active.AddObject("Lake").Add(new WaterBounds { Center = new(600, surface / 2, 0), Size = new(width, surface, 2300) });
        Yard.Find<IWaterManager>().AddBounds(lake);
    });

    /// <summary>Turns the view until a place is in its middle. The eye moves with it, so that takes a few tries.</summary>
    public void AimAt(Vector3 place)
    {
        for (int i = 0; i < 3; i++)
        {
            var (eye, way) = (Yard.Eye.Transform.Forward, (place - Yard.Eye.Transform.Position).Unit());
            Yard.Look(Vectors.SignedAngle(eye.Flat(), way.Flat(), Vector3.UnitY), float.RadiansToDegrees(MathF.Asin(way.Y) - MathF.Asin(eye.Y)), 0.2);
        }
    }

    /// <summary>Lets it roll at a speed from now on.</summary>
    public void Launch(float kmh) => Vehicle.Body.Velocity = Vehicle.Transform.Forward * (kmh / CarDriver.MsecToKmh);

    /// <summary>Seconds until something is so; fails where it takes longer.</summary>
    public double Until(Func<bool> isSo, double within, Action? each = null)
    {
        double start = Yard.World.Clock.Now;
        while (!isSo())
        {
            Assert.True(Yard.World.Clock.Now - start < within, $"Not within {within} s; the hero is in {Yard.Actor} at {Yard.Place}.");
            Yard.Frame();
            each?.Invoke();
        }
        return Yard.World.Clock.Now - start;
    }

    public double UntilActor<T>(double within) => Until(() => Yard.Actor == typeof(T).Name, within);

    public void Do(Action action)
    {
        using var _ = Yard.World.Enter();
        action();
    }

    public void Dispose() => Yard.Dispose();
}
