using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Boss;

public sealed class NoRobots : Component, IStandIn, ITransformerManager
{
    public bool IsTransformer(int id) => false;

    public void MakeSmart(int id) { }

    public bool CanTransformationToVehicle(int id) => false;

    public void BeginTransformationToVehicle(int id) { }
}
