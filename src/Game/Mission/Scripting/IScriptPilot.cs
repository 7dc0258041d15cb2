using System.Collections;
using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Scripting;

/// <summary>A subject's part of the "go" action: steers one kind of control mode with the player's own keys, mouse and sticks.</summary>
public interface IScriptPilot : IBean
{
    /// <summary>Whether the running control mode is one of its own. Where no pilot says so, the hero walks.</summary>
    bool CanSteer { get; }

    /// <summary>
    /// Steers to the goal. It yields once for each frame, ends at the goal, and releases its keys in a <c>finally</c>. The caller keeps the time
    /// limit; <see cref="RoadRoute"/> finds the way.
    /// </summary>
    /// <param name="goal">May move; its height counts only in the air.</param>
    /// <param name="hurries">Gets past others, and through the goal as fast as he can.</param>
    IEnumerable Steer(Func<Vector3> goal, bool hurries);
}
