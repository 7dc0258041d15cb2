using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Scripting;

/// <summary>A subject's part of "cheat spawn". Every bean of a mission that implements it is asked.</summary>
public interface ISpawnKind : IBean
{
    /// <summary>
    /// Spawns something by its key; null if the key is not of this kind. A key of this kind that can't appear throws a <c>CommandException</c>.
    /// </summary>
    /// <param name="place">On the ground ahead of the hero.</param>
    /// <param name="rotation">The way the hero faces.</param>
    ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation);
}

/// <summary>The result of "cheat spawn", for the state's "spawned" and for "aim spawned".</summary>
public interface ISpawned
{
    /// <summary>Whether it has left the world; nothing else is asked then.</summary>
    bool IsGone { get; }

    /// <summary>Aim point of it.</summary>
    Vector3 Centre { get; }

    float Health { get; }

    /// <summary>State of the spawned thing, in one word.</summary>
    string State { get; }
}
