/*
 * Turns a piece of a vehicle into loose debris and back. The constructor adds a body and a box
 * collider, both switched off, and remembers the local pose; DetachPart switches them on and
 * throws the piece, and ResetPart undoes that, so the same piece can be thrown again.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>A part that flies off when the vehicle is destroyed.</summary>
public sealed class ScatteringPart
{
    private const float DefaultMass = 100;

    /// <summary>Speed with which it flies off, in metres a second.</summary>
    private const float StartSpeed = 6;

    private readonly Body body;
    private readonly Collider collider;
    private readonly Vector3 localInitialPosition;
    private readonly Quaternion localInitialRotation;

    /// <param name="bounds">Of its shape, in its own space.</param>
    public ScatteringPart(SceneObject part, Box bounds)
    {
        part.Layer = part.World.Layers[MissionLayers.Debris];
        body = part.Add(new Body { Mass = DefaultMass, IsEnabled = false });
        collider = part.Add(new BoxCollider { Centre = bounds.Centre, Size = bounds.Size * 0.85f, IsEnabled = false, Substance = Substance.Metal });
        (localInitialPosition, localInitialRotation) = (part.Transform.LocalPosition, part.Transform.LocalRotation);
    }

    public void DetachPart(VehiclePresenter from)
    {
        body.IsEnabled = collider.IsEnabled = true;
        // The piece may start out overlapping the hull, and contact with it would disturb the
        // throw.
        foreach (var own in from.Model.AllColliders) body.World.Physics.Ignore(collider, own);
        var away = (body.Transform.Position - from.Transform.Position).Unit();
        // The vehicle's own velocity is kept and 3.6 to 6 metres a second are added, pointing from
        // the vehicle's origin to the piece.
        body.Velocity = from.Body.Velocity + away * (StartSpeed * body.World.Random.Range(0.6f, 1));
        body.AngularVelocity = body.World.Random.OnSphere() * body.SpinLimit;
    }

    public void ResetPart()
    {
        // Physics goes off first, so that the body no longer moves the piece once its pose is
        // restored.
        body.IsEnabled = collider.IsEnabled = false;
        (body.Transform.LocalPosition, body.Transform.LocalRotation) = (localInitialPosition, localInitialRotation);
    }
}
