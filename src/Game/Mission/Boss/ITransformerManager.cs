using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Boss;

/// <summary>Robots that drive about as cars.</summary>
public interface ITransformerManager : IBean
{
    bool IsTransformer(int id);

    /// <summary>Wakes one up: nobody gets into it.</summary>
    void MakeSmart(int id);

    /// <summary>Whether one who stands has room to become a car.</summary>
    bool CanTransformationToVehicle(int id);

    void BeginTransformationToVehicle(int id);
}
