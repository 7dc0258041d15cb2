using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Moves.Flying;

/// <summary>Moves the flying hero: skills make him faster and nimbler, a sprint costs stamina, and he turns to the view while he aims.</summary>
internal sealed class FlyPlayerMovementController(FlyParameters parameters, IPlayerManager playerManager, ISoundManager soundManager)
    : FlyHumanoidMovementController(parameters, soundManager)
{
    /// <summary>Turning speed while aiming, and the angle by which his left shoulder is ahead then, in degrees.</summary>
    private const float AimRotationSpeed = 15, AimRotationDegrees = 30;

    /// <summary>
    /// Metres that his middle keeps from what he flies toward without haste, and the speed that each metre more leaves him: he comes to a halt before a
    /// front or the ground, and only a sprint straight at them ends there.
    /// </summary>
    private const float Room = 1.1f, SpeedByRoom = 3.5f;

    /// <summary>
    /// Share of a sprint's speed into a wall up to which it still bends along the wall, and half the width in metres of what it has to clear, so that an
    /// eave or a pole counts as well.
    /// </summary>
    private const float GlancingShare = 0.87f, HalfWidth = 0.4f;

    /// <summary>
    /// Metres of each step by which he dodges an edge that he would run into head first, if that leaves him room on one side, and those that have to be free
    /// behind it.
    /// </summary>
    private const float DodgeStep = 1.1f, BehindEdge = 2;
    private const int DodgeSteps = 3;

    /// <summary>
    /// Slopes of a downward view up to which he flies level, since the view always rests a little low, and from which on he flies just where he looks.
    /// </summary>
    private const float RestingSlope = 0.2f, DivingSlope = 0.4f;

    /// <summary>Height of his middle, and his speed up and down.</summary>
    private const float Middle = 0.9f, ClimbSpeed = 14;

    private double lastAimTime = double.NegativeInfinity;

    /// <summary>Half the time in seconds for which he keeps facing the view after aiming.</summary>
    public float WeaponDelayTime { get; set; }

    public void MoveProcess(FlyMovementInput input, float speedStatValue, float flyMobilityStatValue)
    {
        if (!IsActive) return;
        if (input.AimInput) lastAimTime = ControlledRigidbody.Clock.Now;
        ProcessSprint(ref input);
        ApplyForce(input, 1 + speedStatValue);
        Rotate(input, 1 + flyMobilityStatValue);
        UpdateAnimator(input);
    }

    private void ProcessSprint(ref FlyMovementInput input)
    {
        if (!input.SprintInput) return;
        input.ForwardInput = 1;
        input.SprintInput = playerManager.IsEnoughStaminaForAction(StaminaActionType.FlySprint, 1);
        if (input.SprintInput) playerManager.ConfirmStaminaAction(StaminaActionType.FlySprint, 1);
    }

    private void ApplyForce(FlyMovementInput input, float factor)
    {
        var direction = (CourseOf(input.LookDirection) * input.ForwardInput + Steering.RightOf(input.LookDirection) * input.SideInput).ClampLength(1);
        var target = direction * (factor * (input.SprintInput ? Parameters.SprintSpeed : Parameters.NormalSpeed))
            + Vector3.UnitY * (input.UpInput * ClimbSpeed);
        ControlledRigidbody.Velocity = target == Vector3.Zero ? Vector3.Zero
            : Numbers.Lerp(ControlledRigidbody.Velocity, target, Parameters.FlyAcceleration * factor * ControlledRigidbody.Clock.Delta);
        KeepOffWalls(input.SprintInput ? GlancingShare : 1);
    }

    private static Vector3 CourseOf(Vector3 look)
    {
        float slope = -look.Y / MathF.Max(look.Flat().Length(), 1e-3f);
        return slope <= 0 ? look.Unit() : look.WithY(look.Y * Numbers.InverseLerp(RestingSlope, DivingSlope, slope)).Unit();
    }

    /// <param name="mostShare">Greatest share of his speed into a wall at which he turns along it.</param>
    private void KeepOffWalls(float mostShare)
    {
        var (body, velocity) = (ControlledRigidbody, ControlledRigidbody.Velocity);
        float speed = velocity.Length();
        if (speed == 0) return;
        var ahead = new QueryFilter(playerManager.GetWallLayerMask(), Except: body.Object);
        var middle = body.Transform.ToWorld(Vector3.UnitY * Middle);
        var wall = body.World.Physics.Sweep(Probe.Sphere(middle, HalfWidth), velocity.Unit(), Room + speed / SpeedByRoom, ahead);
        if (!wall.Found) return;
        float into = -Vector3.Dot(velocity, wall.Normal), distance = wall.Distance * into / speed + HalfWidth;
        float excess = into - MathF.Max(0, distance - Room) * SpeedByRoom;
        if (excess <= 0) return;
        if (into <= speed * mostShare) body.Velocity += wall.Normal * excess;
        else if (FindWayPast(middle, velocity / speed, wall.Distance, ahead) is var aside && aside != Vector3.Zero)
            body.Velocity += aside.Unit() * MathF.Max(0, aside.Length() * speed / MathF.Max(wall.Distance, HalfWidth) - Vector3.Dot(velocity, aside.Unit()));
    }

    /// <summary>The shortest way aside, best of all up, by which he gets past an eave or a corner that lies ahead; none before a whole front.</summary>
    private Vector3 FindWayPast(Vector3 middle, Vector3 ahead, float distance, in QueryFilter filter)
    {
        var physics = ControlledRigidbody.World.Physics;
        var right = Steering.RightOf(ahead);
        for (int step = 1; step <= DodgeSteps; step++)
            foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.Cross(ahead, right), right, -right])
            {
                var aside = side * (DodgeStep * step);
                if (!physics.Sweep(Probe.Sphere(middle, HalfWidth), side, aside.Length(), filter).Found
                    && !physics.Sweep(Probe.Sphere(middle + aside, HalfWidth), ahead, distance + BehindEdge, filter).Found) return aside;
            }
        return Vector3.Zero;
    }

    private void Rotate(FlyMovementInput input, float mobility)
    {
        var (place, clock) = (ControlledRigidbody.Transform, ControlledRigidbody.Clock);
        bool holdsAim = clock.Now - lastAimTime < 2 * WeaponDelayTime;
        var direction = input.NeedRotate || holdsAim ? DirectionFor(input) : place.Forward.Flat();
        if (holdsAim) direction = Vector3.Transform(direction, Rotations.Yaw(AimRotationDegrees));
        place.Rotation = Numbers.Slerp(place.Rotation, Rotations.Look(direction), clock.Delta * (input.AimInput ? AimRotationSpeed : RotationSpeed * mobility));
    }
}
