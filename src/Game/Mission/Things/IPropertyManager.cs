using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Things;

public interface IPropertyManager : IBean
{
    /// <summary>Doors of what the hero owns.</summary>
    IReadOnlyList<Vector3> PropertyEntrancesCoords { get; }

    /// <summary>A location has come, with houses of its own.</summary>
    void ForceUpdatePropertyForManage();
}
