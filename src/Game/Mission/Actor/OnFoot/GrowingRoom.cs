using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Finds free space for a robot or a monster who begins to walk, so that he does not overlap a wall or a ceiling.</summary>
internal sealed class GrowingRoom(DefaultPlayerActor actor) : ISubBean
{
    /// <summary>Height in metres above his feet from which on he needs free space, since kerbs and rubble are no obstacle.</summary>
    private const float Knees = 1;

    /// <summary>Thickness of his trunk as a fraction of his height.</summary>
    private const float Thickness = 0.1f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRoadManager roadManager = null!;

    /// <summary>Keeps him where he is if there is room, else tries a step back and then the nearest street.</summary>
    public void Take()
    {
        var body = actor.Body.GetTransform();
        if (IsFree(body.Position)) return;
        var behind = body.Position - body.Forward * 2;
        if (IsFree(behind) && HasGround(behind))
        {
            actor.TeleportPlayer(behind, body.Rotation, false);
            return;
        }
        var points = new List<RoadPoint>();
        roadManager.GetGroundedVehicleMap().GetActivePointsByDistance(points, body.Position, 0);
        foreach (var point in points.OrderBy(point => Vector3.DistanceSquared(point.Point, body.Position)))
        {
            if (!IsFree(point.Point) || !HasGround(point.Point)) continue;
            actor.TeleportPlayer(point.Point, body.Rotation, false);
            return;
        }
    }

    private bool HasGround(Vector3 feet)
        => actor.World.Physics.Ray(feet + Vector3.UnitY * Knees, -Vector3.UnitY, 2 * Knees, playerManager.GetGroundedLayerMask()).Found;

    private bool IsFree(Vector3 feet)
    {
        float height = playerManager.GetModelHeight(), radius = height * Thickness;
        var trunk = Probe.Capsule(feet + Vector3.UnitY * (Knees + radius), feet + Vector3.UnitY * (height - radius), radius);
        return !actor.World.Physics.Touches(trunk, new(MissionLayers.Cover(actor.World.Layers), Except: actor.Body.GetTransform().Object));
    }
}
