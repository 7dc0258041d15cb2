using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>Warns people in the predicted path of a vehicle, each of them once in a while.</summary>
/// <param name="universalDialer">Finds those who own them.</param>
/// <param name="vehicle">What they get out of the way of.</param>
/// <param name="isHeros">Whether the hero drives it.</param>
public sealed class JumpAsideVehicleController(IUniversalDialer universalDialer, VehicleContainer vehicle, bool isHeros)
{
    private const float PredictionTime = 0.7f, TimeClearJumpedPedestrians = 5;

    /// <summary>Speed below which nobody minds it, in metres a second.</summary>
    private const float VelocityThreshold = 0.5f;

    private readonly Collider[] colliders = new Collider[32];

    /// <summary>Whom it has warned lately. Whoever did not mind it as it rolled up still makes room for it.</summary>
    private readonly List<(int Id, bool MakesRoom)> warned = [];
    private float sinceClear;

    /// <param name="deltaTime">Seconds since the last call.</param>
    /// <param name="leastWay">Metres ahead for which it warns them however slow it is, as with a siren; below 0 behind it.</param>
    /// <param name="pushes">Whether it drives off against whoever stands there. He makes room, for he would hold it like a rock.</param>
    public void ProcessUpdate(float deltaTime, float leastWay = 0, bool pushes = false)
    {
        sinceClear += deltaTime;
        if (sinceClear >= TimeClearJumpedPedestrians) warned.Clear();
        sinceClear %= TimeClearJumpedPedestrians;
        var (root, size, velocity) = (vehicle.Transform, vehicle.Info.VehicleDimensions, vehicle.Body.Velocity);
        bool isSlow = velocity.Length() * PredictionTime < MathF.Abs(leastWay), makeRoom = pushes && isSlow;
        if (isSlow) velocity = root.Forward * (leastWay / PredictionTime);
        if (velocity.Length() <= VelocityThreshold) return;
        var world = root.Object.World;
        var soon = Probe.Box(root.ToWorld(Vector3.UnitY * (size.Y / 2)) + velocity * PredictionTime, size, root.Rotation);
        int count = world.Physics.Overlap(soon, new(world.Layers.Mask(MissionLayers.Sources), WithTriggers: true), colliders);
        for (int i = 0; i < count; i++)
        {
            if (colliders[i].Object.Find<ISourceWithID>() is not { } source || source.GetSourceOwnerType() != SourceOwnerType.NPC) continue;
            int id = source.GetID();
            if (warned.Contains((id, makeRoom))) continue;
            warned.Add((id, makeRoom));
            universalDialer.Dial<IEvadeCarCollision>(id).JumpAside(id, velocity.Unit(), forceJump: makeRoom, isHeros);
        }
    }
}
