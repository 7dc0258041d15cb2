/*
 * Ground for tests that is still on its way: it puts itself in as the arriving ground when
 * created, and reports places beyond Edge as coming, at first none.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Location;

namespace Halyard.Game.Tests.Mission.Location;

/// <summary>Ground that has yet to come north of an edge.</summary>
internal sealed class HalfGround : Component, IArrivingGround
{
    public float Edge { get; set; } = float.PositiveInfinity;

    public Transform? Guest { get; set; }

    public bool IsComing(Vector3 place) => place.Z > Edge;

    public void Fetch(Vector3 place) { }

    protected override void OnCreate() => World.Companion<LocationGround>().Arriving = this;
}
