using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Traffic;

/// <summary>The map shows no routes.</summary>
public sealed class NoRoutes : Component, IStandIn, IGpsManager
{
    public void SetNewDestination(Vector3 position, GpsLineType type) { }

    public void DeleteDestination(GpsLineType type) { }
}
