using System.Collections;
using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Scripting;

/// <summary>How a script's driver treats others on the road, and his goal.</summary>
public enum Haste
{
    /// <summary>Waits behind others and stops at the goal.</summary>
    None,

    /// <summary>Gets past others, and stops short of the goal, which may be solid.</summary>
    Quick,

    /// <summary>Gets past others, and through the goal as fast as he can.</summary>
    Fast,

    /// <summary>The same with a race driver's nerve, on a straight road as fast as the car is.</summary>
    Race,
}

/// <summary>A subject's part of the "go" action: steers one kind of control mode with the player's own keys, mouse and sticks.</summary>
public interface IScriptPilot : IBean
{
    /// <summary>Whether the running control mode is one of its own. Where no pilot says so, the hero walks.</summary>
    bool CanSteer { get; }

    /// <summary>
    /// Steers to the goal. It yields once for each frame, ends at the goal, and releases its keys in a <c>finally</c>. The caller keeps the time
    /// limit.
    /// </summary>
    /// <param name="goal">May move; its height counts only in the air.</param>
    /// <param name="haste">Walkers have none.</param>
    IEnumerable Steer(Func<Vector3> goal, Haste haste);
}
