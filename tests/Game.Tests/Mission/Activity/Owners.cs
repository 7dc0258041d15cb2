using Halyard.Game.Bindora;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Activity;

internal static class Owners
{
    /// <summary>How many holders say that a vehicle is theirs. The hero's own holds it as part of himself.</summary>
    public static int Count(Yard yard, int vehicle)
    {
        using var _ = yard.World.Enter();
        return SceneContext.Instance.GetBeans<ICollisionEnterManager>().Count(manager => manager.IsContainsParentId(vehicle))
            + (yard.Player.IsCarIDPlayer(vehicle) ? 1 : 0);
    }
}
