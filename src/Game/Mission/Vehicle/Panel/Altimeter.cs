using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>Measures how high an aircraft is.</summary>
internal static class Altimeter
{
    /// <summary>Height in metres up to which it finds ground.</summary>
    private const float Most = 500;

    /// <summary>Metres above its wheels or skids from which on it feels, so that it does not begin within what it stands on.</summary>
    private const float Clearance = 1;

    /// <summary>Metres from an aircraft's wheels or skids down to the roof, the ground or the water below it.</summary>
    /// <param name="size">Of its hull. It may come to rest on a roof's edge with one side only.</param>
    public static float Read(Body aircraft, Vector3 size)
    {
        var (world, place) = (aircraft.World, aircraft.Transform.Position);
        var hull = Probe.Box(place + Vector3.UnitY * (Clearance + 0.1f), new(size.X * 0.8f, 0.2f, size.Z / 2), Rotations.Yaw(aircraft.Transform.Euler.Y));
        var below = world.Physics.Sweep(hull, -Vector3.UnitY, Most, new(MissionLayers.FixedGround(world.Layers), Except: aircraft.Object));
        float ground = below.Found ? below.Point.Y : 0;
        return place.Y - (world.Picture.WaterAt?.Invoke(place.WithY(ground + 0.1f)) ?? ground);
    }
}
