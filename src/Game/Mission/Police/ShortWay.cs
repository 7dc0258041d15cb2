using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// Shortens the path of a policeman who answers a call. Who is nearest may have to go round several houses, as to a yard with a single gate: he skips as
/// much of the path as the player can't see.
/// </summary>
internal sealed class ShortWay(World world) : ISubBean
{
    /// <summary>Metres of the path that he still runs at least, metres that have to be gained, and the distance between two places that are tested.</summary>
    private const float Rest = 25, LeastGain = 20, Stride = 3;

    private const float EyeHeight = 1.6f;

    [Inject] private NPCRegistry registry = null!;
    [Inject] private ICameraManager cameraManager = null!;

    public void Shorten(int id, Vector3 hero)
    {
        if (registry.Find(id) is not { CurrentState: NPCState.Smart, Controller: var body } policeman || body.HasNoWay) return;
        if (body.GetMovementPoint() is not { } goal || !IsUnseen(policeman.GetInstancePosition(), hero)) return;
        var path = body.GetPoints();
        float length = 0, left = 0;
        for (int i = 1; i < path.Count; i++) length += Vector3.Distance(path[i - 1], path[i]);
        for (int i = path.Count - 1; i > 0; i--)
        {
            var leg = path[i - 1] - path[i];
            for (float along = 0; along < leg.Length(); along += Stride)
            {
                if (left + along > length - LeastGain) return;
                var place = path[i] + leg.Unit() * along;
                if (left + along < Rest || !IsUnseen(place, hero)) continue;
                policeman.GetTargetTransform().Place(place, Rotations.Look(-leg.Flat()));
                // The old path would lead him back.
                body.SetMovementPoint(null);
                body.SetMovementPoint(goal);
                return;
            }

            left += leg.Length();
        }
    }

    /// <summary>Whether houses hide somebody there from the hero, wherever he looks, and from the camera.</summary>
    private bool IsUnseen(Vector3 feet, Vector3 hero)
    {
        var eyes = Vector3.UnitY * EyeHeight;
        return !cameraManager.Sees(feet + eyes) && world.Physics.IsBlocked(hero + eyes, feet + eyes, MissionLayers.FixedGround(world.Layers));
    }
}
