using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Things;

/// <summary>No place is guarded, and no ground does harm.</summary>
public sealed class SafeGround : Component, IStandIn, IVoidZoneManager, IDangerAreaManager
{
    public void CreateRoundVoidZone(int initiatorID, string voidZoneType, Vector3 point, float radius) { }

    public void CreateMultiEffectVoidZone(int initiatorID, string voidZoneType, Vector3 point, float radius) { }

    public void SetPlayerActivityPoint(Vector3 shotWeaponHitPosition) { }
}
