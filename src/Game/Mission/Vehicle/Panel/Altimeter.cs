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

    /// <summary>Metres from an aircraft's wheels or skids down to the roof, the ground or the water below it.</summary>
    public static float Read(Body aircraft)
    {
        var (world, place) = (aircraft.World, aircraft.Transform.Position);
        var below = world.Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, Most, new(MissionLayers.FixedGround(world.Layers), Except: aircraft.Object));
        float ground = below.Found ? below.Point.Y : 0;
        return place.Y - (world.Picture.WaterAt?.Invoke(place.WithY(ground + 0.1f)) ?? ground);
    }
}
