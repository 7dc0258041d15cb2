using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Shapes;

namespace Halyard.Game.Mission.Things;

/// <summary>Names of the kinds of hazard zones.</summary>
public static class VoidZoneType
{
    public const string None = "None", Acid = "Acid", Fire = "Fire", Lava = "Lava", Freeze = "FreezeField", SlowingAcid = "SlowingAcid",
        Dance = "DanceField";
}

/// <summary>Creates hazard zones by the name of their record. "None" and an empty name create nothing.</summary>
public interface IVoidZoneManager : IBean
{
    /// <summary>Makes a zone in the shape of a box or a sphere; other shapes make nothing.</summary>
    void CreateVoidZone(int initiatorID, string voidZoneType, ITopology topology);

    void CreateRoundVoidZone(int initiatorID, string voidZoneType, Vector3 point, float radius);

    void CreateBoxVoidZone(int initiatorID, string voidZoneType, Vector3 point, Quaternion rotation, Vector3 size);

    /// <summary>Makes a round zone on the ground below the point, with more flames around it.</summary>
    void CreateMultiEffectVoidZone(int initiatorID, string voidZoneType, Vector3 point, float radius);

    /// <summary>Ends all zones that somebody has left.</summary>
    void RemoveZonesOf(int initiatorID);
}
