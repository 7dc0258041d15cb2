using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine;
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

    /// <summary>The same for vehicles, whose bonnets are lower than his knees.</summary>
    private const float Shins = 0.4f;

    /// <summary>Metres that he steps back, or else aside or ahead, and how much farther where that is not enough.</summary>
    private static readonly float[] Steps = [2, 3.5f];

    /// <summary>Thickness of his trunk as a fraction of his height.</summary>
    private const float Thickness = 0.1f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRoadManager roadManager = null!;

    /// <summary>Keeps him where he is if there is room, else tries a step to each side and then the nearest street.</summary>
    public void Take()
    {
        var body = actor.Body.GetTransform();
        if (IsFree(body.Position)) return;
        foreach (float metres in Steps)
        {
            foreach (var way in (ReadOnlySpan<Vector3>)[-body.Forward, body.Right, -body.Right, body.Forward])
            {
                var beside = body.Position + way * metres;
                if (!IsFree(beside) || !HasGround(beside) || IsBehindWall(way, metres)) continue;
                actor.TeleportPlayer(beside, body.Rotation, false);
                return;
            }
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

    private bool IsBehindWall(Vector3 way, float metres)
        => actor.World.Physics.Ray(actor.Body.GetTransform().Position + Vector3.UnitY * Knees, way, metres, MissionLayers.FixedGround(actor.World.Layers)).Found;

    private bool IsFree(Vector3 feet)
    {
        float height = playerManager.GetModelHeight(), radius = height * Thickness;
        return IsFreeFrom(Knees, MissionLayers.Cover(actor.World.Layers)) && IsFreeFrom(Shins, actor.World.Layers.Mask(MissionLayers.Vehicle));

        bool IsFreeFrom(float lowest, LayerMask layers)
        {
            var trunk = Probe.Capsule(feet + Vector3.UnitY * (lowest + radius), feet + Vector3.UnitY * (height - radius), radius);
            return !actor.World.Physics.Touches(trunk, new(layers, Except: actor.Body.GetTransform().Object));
        }
    }
}
