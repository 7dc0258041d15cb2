using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.NPC.Control;
using Halyard.Game.Mission.Paths;

namespace Halyard.Game.Mission.Police;

/// <summary>Finds out whether the hero stands on a roof, or the like, to which those below have no way. A bridge has one.</summary>
internal sealed class RoofWatch(Clock clock, PoliceForces forces) : ISubBean
{
    [Inject] private IPathfindManager pathfindManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;

    private MovePathProcess? wayUp;

    public bool IsOutOfReach(Vector3 hero)
    {
        if (forces.FindBelow(hero) is not { } below)
        {
            wayUp?.SetMovementPoint(hero, null, stopDistance: 0);
            return false;
        }

        wayUp ??= new(generatorID.GetUniqueID(), pathfindManager, clock);
        wayUp.SetMovementPoint(below, hero, stopDistance: 0);
        wayUp.ProcessUpdate();
        return wayUp.FallsShort;
    }
}
