using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Things;

/// <summary>The hero owns no house.</summary>
public sealed class NoProperty : Component, IStandIn, IPropertyManager
{
    public IReadOnlyList<Vector3> PropertyEntrancesCoords => [];

    public void ForceUpdatePropertyForManage() { }
}
