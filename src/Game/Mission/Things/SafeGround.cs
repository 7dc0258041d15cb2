/*
 * Fills the role of IDangerAreaManager with a component that ignores the points it is told.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Things;

/// <summary>No place is guarded.</summary>
public sealed class SafeGround : Component, IStandIn, IDangerAreaManager
{
    public void SetPlayerActivityPoint(Vector3 shotWeaponHitPosition) { }
}
