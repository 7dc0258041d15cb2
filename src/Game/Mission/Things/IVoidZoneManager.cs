using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Things;

/// <summary>Makes hazard zones by the name of their record. "None" and an empty name make nothing.</summary>
public interface IVoidZoneManager : IBean
{
    void CreateRoundVoidZone(int initiatorID, string voidZoneType, Vector3 point, float radius);

    /// <summary>A round zone on the ground below the point, with more flames around it.</summary>
    void CreateMultiEffectVoidZone(int initiatorID, string voidZoneType, Vector3 point, float radius);
}
