using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>Brakes what the rope has pulled toward the hero, so that it stops before his feet and does not run him over.</summary>
internal sealed class RopeCatch(IUniversalDialer dialer, VehicleDepot depot, NPCRegistry people)
{
    /// <summary>Time in seconds until the rope has hold of its target, and until whatever it was has come to rest.</summary>
    private const float HoldTime = 0.5f, RestTime = 5;

    /// <summary>Distance in metres from the hero at which the middle of a vehicle stops, and that of anything else.</summary>
    private const float VehicleDistance = 4.5f, Distance = 1.5f;

    /// <summary>Metres by which the ground below it may lie lower than his.</summary>
    private const float LevelDifference = 1;

    /// <summary>Metres a second squared.</summary>
    private const float Braking = 12;

    private int id = RuntimeIDUtils.UndefinedID;
    private double start;

    public void Begin(int targetId, double now)
    {
        (id, start) = (targetId, now);
        // Its tyres would hold a car fast where it comes down across its way.
        if (depot.Find(id)?.Presenter is CarPresenter car) car.Vehicle.SlipsUntil = now + RestTime;
    }

    /// <summary>Called once a physics step.</summary>
    public void Step(Vector3 hero, double now)
    {
        if (id == RuntimeIDUtils.UndefinedID || now < start + HoldTime) return;
        if (now > start + RestTime) id = RuntimeIDUtils.UndefinedID;
        else if (people.Find(id)?.Ragdoll is { Bodies: [var hips, ..] limbs })
        {
            var less = FindExcess(hips, hero, Distance);
            foreach (var limb in limbs) limb.Velocity -= less;
        }
        // A wreck is nothing to hold in the air, but runs him over like any car.
        else if ((dialer.Dial<ITelekinesisReactable>(id).GetTransformForGrab(id)?.Object.Find<Body>() ?? depot.Find(id)?.Body) is { } body)
            body.Velocity -= FindExcess(body, hero, dialer.Dial<IRopeDraggableManager>(id).GetTargetType() == EntityType.Vehicle ? VehicleDistance : Distance);
        else id = RuntimeIDUtils.UndefinedID;
    }

    /// <summary>What a body is too fast to stop at a distance before him. Below the edge of the roof that he stands on it needs all its speed.</summary>
    private static Vector3 FindExcess(Body body, Vector3 hero, float distance)
    {
        var place = body.Transform.Position;
        float drop = place.Y - hero.Y + LevelDifference;
        if (drop <= 0 || !body.World.Physics.Ray(place, -Vector3.UnitY, drop, MissionLayers.FixedGround(body.World.Layers)).Found) return Vector3.Zero;
        var way = (hero - place).Flat();
        return way.Unit() * MathF.Max(0, Vector3.Dot(body.Velocity, way.Unit()) - MathF.Sqrt(2 * Braking * MathF.Max(0, way.Length() - distance)));
    }
}
