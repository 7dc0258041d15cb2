using System.Numerics;

namespace Halyard.Game.Common.Ids;

/// <summary>The entry that a manager keeps for each thing it owns.</summary>
public interface IInstancedID
{
    int GetInstanceID();

    Vector3 GetInstancePosition();
}
