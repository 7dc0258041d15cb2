using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.NPC.Control;
using Halyard.Game.Mission.Paths;

namespace Halyard.Game.Mission.Police;

/// <summary>Finds out whether the hero stands on a roof, or the like, to which those below have no way. A bridge has one.</summary>
internal sealed class RoofWatch(Clock clock, PoliceForces forces) : ISubBean, IPostInject
{
    [Inject] private IPathfindManager pathfindManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;

    private MovePathProcess wayUp = null!;

    public void PostInject() => wayUp = new(generatorID.GetUniqueID(), pathfindManager, clock);

    public bool IsOutOfReach(Vector3 hero)
    {
        var below = forces.FindBelow(hero);
        wayUp.SetMovementPoint(below ?? hero, below == null ? null : hero, stopDistance: 0);
        wayUp.ProcessUpdate();
        return below != null && wayUp.FallsShort;
    }
}
