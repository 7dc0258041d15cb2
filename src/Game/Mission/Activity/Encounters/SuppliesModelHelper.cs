using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>The crate of a supply drop: it sinks on its parachute, drops that when it touches anything, and opens once.</summary>
public sealed class SuppliesModelHelper : Component, IWithID
{
    private const string Crate = "city/supply_crate", CrateLid = "city/supply_crate_lid", Parachute = "city/supply_parachute";

    /// <summary>Initial impulse: a force in newton for one physics step. There is no air to slow it.</summary>
    private const float FallForce = 4000, Mass = 20;

    /// <summary>Mass on the ground, so that nobody can push it about.</summary>
    private const float LandedMass = 400;

    /// <summary>Speed in metres a second at which it slides off everything but the ground.</summary>
    private const float SlideSpeed = 2;

    /// <summary>Durations in seconds: the lid opens, and the canopy comes down beside the crate.</summary>
    private const float OpenSeconds = 0.45f, CollapseSeconds = 1.6f;

    private const float OpenDegrees = 112, SwayDegrees = 5, SwaySeconds = 3.2f;

    private static readonly Vector3 Size = new(1.28f, 0.82f, 0.88f), Hinge = new(0, 0.72f, -0.43f), Knot = new(0, 0.78f, 0);

    private float openShare, collapseShare;
    private bool isOpening, isParachuteOpen;

    public static Template Template { get; } = new("Supplies", root =>
    {
        root.Layer = root.World.Layers[MissionLayers.Prop];
        var body = root.Add(new Body { Mass = Mass, UsesGravity = false, AngularDrag = 0, Freeze = Freeze.Rotation });
        root.Add(new SuppliesModelHelper
        {
            Body = body,
            Collider = root.Add(new BoxCollider { Centre = Vector3.UnitY * (Size.Y / 2), Size = Size }),
            Lid = Show(Hinge, CrateLid),
            Cloth = Show(Knot, Parachute),
        });
        Show(Vector3.Zero, Crate);

        Transform Show(Vector3 place, string model)
        {
            var part = root.AddChild(model);
            part.Transform.LocalPosition = place;
            part.Add(new ModelRenderer { Model = root.World.Models.Get(model) });
            return part.Transform;
        }
    });

    public required Body Body { get; init; }
    public required BoxCollider Collider { get; init; }
    public required Transform Lid { get; init; }
    public required Transform Cloth { get; init; }
    public int ID { get; private set; } = RuntimeIDUtils.UndefinedID;

    /// <summary>The point where the loot comes out.</summary>
    public Vector3 Mouth => Transform.ToWorld(Knot);

    public void Init(int sourceId)
    {
        (ID, openShare, collapseShare, isOpening, isParachuteOpen) = (sourceId, 0, 0, false, true);
        (Body.Mass, Body.UsesGravity, Body.Velocity, Body.AngularVelocity) = (Mass, false, Vector3.Zero, Vector3.Zero);
        Body.Push(-Vector3.UnitY * FallForce);
        Pose();
    }

    /// <summary>Switches to an ordinary fall after the first contact.</summary>
    public void Collide() => (Body.Mass, Body.UsesGravity, isParachuteOpen) = (LandedMass, true, false);

    public void StartOpenAnimation() => isOpening = true;

    protected override void OnContact(in Contact contact) => Collide();

    /// <summary>Slides off whoever stands below it.</summary>
    protected override void OnContactStay(in Contact contact)
    {
        if (contact.OtherBody is not { } below || contact.Normal.Y < 0.5f) return;
        var aside = (Transform.Position - below.Transform.Position).Flat();
        Body.Velocity = (aside == Vector3.Zero ? Transform.Forward : aside.Unit()) * SlideSpeed + Vector3.UnitY * Body.Velocity.Y;
    }

    protected override void OnFrame()
    {
        if (isOpening) openShare = Numbers.Toward(openShare, 1, Clock.Delta / OpenSeconds);
        if (!isParachuteOpen) collapseShare = Numbers.Toward(collapseShare, 1, Clock.Delta / CollapseSeconds);
        Pose();
    }

    private void Pose()
    {
        Lid.LocalRotation = Rotations.About(Vector3.UnitX, -Numbers.SmoothStep(0, OpenDegrees, openShare));
        // The cloth drifts off to one side, sinks and lies flat on the ground.
        float fallen = Numbers.SmoothStep(0, 1, collapseShare);
        Cloth.LocalPosition = Vector3.Lerp(Knot, new(2.7f, 0.02f, -0.6f), fallen);
        Cloth.LocalRotation = Rotations.About(Vector3.UnitZ, SwayDegrees * (1 - fallen) * MathF.Sin((float)Clock.Now * MathF.Tau / SwaySeconds));
        Cloth.LocalScale = new(1 - fallen * 0.25f, 1 - fallen * 0.97f, 1 + fallen * 0.1f);
    }
}
