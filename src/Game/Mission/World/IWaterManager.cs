using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.World;

public interface IWaterManager : IBean
{
    WaterInteractionType GetWaterInteractionType(Vector3 position);

    /// <param name="position">Of the feet.</param>
    /// <param name="waterHeight">Of the surface there; 0 where there is no water.</param>
    WaterInteractionType GetWaterInteractionType(Vector3 position, out float waterHeight);

    bool IsInWater(Vector3 position);

    /// <summary>How the picture looks to somebody under water.</summary>
    void ToggleUnderwaterEffect(bool status);
}
