using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The hero's body from opening a door until he is on his own feet again. It passes seamlessly from one control mode to the next.</summary>
[Singleton]
public sealed class SeatedHero : Component, IBean
{
    /// <summary>Middle of a saddle above the place of its rider's feet, and half its thickness.</summary>
    private const float SaddleHeight = 0.6f, SaddleRadius = 0.16f;

    [Inject] private IPlayerManager playerManager = null!;
    private ComplexPlayerPresenter? body;
    private SeatCarrier? carrier;
    private SceneObject? home;
    private AnimationMachine? ownMachine;
    private FootPlacement? ownFeet;
    private VehicleInfo? hiddenFor;

    public bool IsAttached => body != null;
    public ComplexPlayerPresenter Body => body ?? throw new InvalidOperationException("The hero is in no vehicle.");
    public SeatCarrier Carrier => carrier ?? throw new InvalidOperationException("The hero is in no vehicle.");
    public Animator Animator => Body.GetAnimator();

    /// <summary>Hangs him on a vehicle, where he is. Does nothing if he hangs on one.</summary>
    public void Attach(VehicleContainer vehicle)
    {
        if (body != null) return;
        body = playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>();
        ModelUtils.TogglePlayerComponentsOnPresenter(body, enable: false, toggleModel: false);
        body.Rigidbody.IsEnabled = false;
        body.ShowWeapon(false);
        (home, ownMachine, ownFeet) = (body.Object.Parent, Animator.Machine, Animator.Feet);
        (Animator.Feet, Animator.Timing) = (null, AnimatorTiming.Frames);
        body.SetAnimatorController(World.Animation.GetMachine(vehicle.Info.InVehiclePlayerAnimator));
        body.Object.SetParent(vehicle.Presenter.Object);
        carrier = new(body.Transform, Animator);
        if (vehicle.Info.HidePlayerCloak) return;
        // A cape lies on the saddle and on what is behind it.
        var saddle = vehicle.DriverSeat.InVehicle.Place + Vector3.UnitY * SaddleHeight;
        var (root, tail) = (vehicle.DriverSeat.Vehicle.Object, SaddleRadius - vehicle.Info.VehicleDimensions.Z / 2);
        body.AddCloakColliders([new(root, saddle, root, saddle with { Z = tail }, SaddleRadius)]);
    }

    /// <summary>Puts him into the driver's seat, at once or from the pose that he is in.</summary>
    public void Sit(VehicleSit seat, bool atOnce = false)
        => Carrier.Play(SeatMove.Seated, seat, SeatCarrier.In(seat), SeatCarrier.In(seat), atOnce ? 0 : 0.2f);

    /// <summary>Hides what would stick through seat and roof.</summary>
    public void HideFor(VehicleInfo info)
    {
        hiddenFor = info;
        Show(info, false);
    }

    /// <summary>Puts his vehicle away while he stays as he sits, and goes on in what a function makes of it.</summary>
    public Transform MoveOver(Func<Transform> replace)
    {
        var place = Body.Transform;
        var (position, rotation) = (place.LocalPosition, place.LocalRotation);
        Body.Object.SetParent(home);
        var root = replace();
        Body.Object.SetParent(root.Object);
        (place.LocalPosition, place.LocalRotation) = (position, rotation);
        return root;
    }

    /// <summary>Gives him his weight back. Does nothing unless he hangs on a vehicle.</summary>
    /// <param name="isUpright">False leaves him tilted as he sits, for a fall.</param>
    public void Detach(Vector3 velocity, bool isUpright = true)
    {
        if (body == null) return;
        body.Object.SetParent(home);
        if (isUpright) body.Transform.Rotation = Rotations.Look(body.Transform.Forward.Flat());
        if (hiddenFor != null) Show(hiddenFor, true);
        body.ResetCloakColliders();
        body.ShowWeapon(true);
        (Animator.Feet, Animator.Timing, Animator.Pace) = (ownFeet, AnimatorTiming.ByBody, 1);
        body.SetAnimatorController(ownMachine!);
        body.Rigidbody.IsEnabled = true;
        ModelUtils.TogglePlayerComponentsOnPresenter(body, enable: true, toggleModel: false);
        body.Rigidbody.Velocity = velocity;
        (body, carrier, hiddenFor) = (null, null, null);
    }

    protected override void OnLateFrame() => carrier?.Process(Clock.Delta);

    private void Show(VehicleInfo info, bool isShown)
    {
        if (info.HidePlayerHat) Body.ToggleHatAccessory(isShown);
        if (info.HidePlayerBackpack) Body.ToggleBackpackAccessory(isShown);
        if (info.HidePlayerSkateboard) Body.ToggleSkateboardAccessory(isShown);
        if (info.HidePlayerCloak) Body.ToggleCloak(isShown);
        if (info.HidePlayerModelInVehicle) Body.ToggleActiveModel(isShown);
    }
}
