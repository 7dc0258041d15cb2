using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Vehicle;

public static class VehicleUtils
{
    /// <summary>Whether a vehicle of this size could appear there without touching anything.</summary>
    public static bool IsSpaceFree(Vector3 position, Quaternion rotation, Vector3 halfExtends)
    {
        var world = Engine.World.Running!;
        return !world.Physics.Touches(Probe.Box(position, halfExtends * 2, rotation), MissionLayers.FreeSpace(world.Layers));
    }
}
