using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Crowd;

/// <summary>Adds the names "nearest", "walker" and "constable" to play scripts.</summary>
[Singleton]
internal sealed class CrowdScripting : Component, IScriptTargets
{
    [Inject] private PedestrianManager crowd = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public Vector3? Find(string name) => crowd.Held.ToArray()
        .Where(one => name switch { "nearest" => true, "walker" => !one.IsPoliceman, "constable" => one.IsPoliceman, _ => false })
        .OrderBy(one => Vector3.DistanceSquared(one.GetInstancePosition(), playerManager.GetPlayerPosition()))
        .Select(one => (Vector3?)one.GetInstancePosition() + one.Status.NPCInfo.NPCShootOffset)
        .FirstOrDefault();
}
