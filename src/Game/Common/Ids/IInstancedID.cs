using System.Numerics;

namespace Halyard.Game.Common.Ids;

/// <summary>What a manager keeps of each thing that it owns.</summary>
public interface IInstancedID
{
    int GetInstanceID();

    Vector3 GetInstancePosition();
}
