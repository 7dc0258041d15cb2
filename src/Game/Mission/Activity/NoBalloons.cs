/*
 * Stands in for the balloon manager: registering yields null in place of a controller, so removal
 * has nothing to undo.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

public sealed class NoBalloons : Component, IStandIn, IAerostatManager
{
    public IAerostatController? RegisterAerostat(int id, IAerostatMover mover, Body body, Vector3 localPoint, float height) => null;

    public void RemoveBallon(int id) { }
}
