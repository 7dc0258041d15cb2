using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Camera;

/// <summary>
/// Aim assistance for touch screens and gamepads: a tap on a person turns the view there, and the view follows a person in the crosshair. With a raised
/// gun it also follows passers-by, and finds an attacker whom the crosshair just misses. It only changes the look input, never the shot.
/// </summary>
public sealed class AimAssistController(ICameraManager cameraManager, INPCManager npcManager, IPedestrianManager pedestrianManager, Eye gameCamera)
{
    /// <summary>Largest movement of a target in degrees between two steps that is followed.</summary>
    private const float MaxAngleDiffForAssist = 2;

    private const float LookToTapPointPeriod = 0.5f, SlowedInput = 0.4f, SteeringInput = 0.1f;
    private const float ToRadians = MathF.PI / 180;

    private readonly AimPull pull = new(cameraManager, npcManager, gameCamera);
    private bool isTargetLocked, wasTapped;
    private int lockTargetID = RuntimeIDUtils.UndefinedID;
    private Vector3 dirToLockTarget;
    private Vector3 lastDirToLockTarget;
    private int tapTargetID = RuntimeIDUtils.UndefinedID;
    private Vector3 tapPoint;
    private double tapTime;

    private double Now => gameCamera.Clock.Now;

    public void ClickedOnScreen(Vector3 screenPoint)
    {
        if (tapTargetID != RuntimeIDUtils.UndefinedID) return;
        var hit = cameraManager.CastCameraRayByScreenPoint(screenPoint);
        if (!IsPerson(hit.HitId)) return;
        (tapTargetID, tapPoint, tapTime) = (hit.HitId, hit.RayHit.Point, Now);
    }

    /// <summary>Called once a physics step, when the new focus of the camera is known.</summary>
    /// <param name="hunted">Id of the hero while he has a gun up; only then passers-by and attackers attract the view.</param>
    /// <param name="hasSights">Whether he looks over its sights.</param>
    public void ProcessCameraFocus(int? hunted, bool hasSights)
    {
        if (hunted is { } hero) pull.FindTarget(hero, hasSights);
        else pull.Stop();
        var focus = cameraManager.GetCameraFocus(-1);
        int id = focus.HitId;
        // Passers-by would turn the view of somebody who only takes a walk or stands about: he has no crosshair for them to be in.
        bool isAimedAt = tapTargetID == RuntimeIDUtils.UndefinedID ? hunted != null || (wasTapped && id == lockTargetID) : tapTargetID == id;
        bool isTarget = npcManager.IsContainsParentId(id) || (pedestrianManager.IsContainsParentId(id) && isAimedAt);
        if (id == RuntimeIDUtils.UndefinedID || !isTarget)
        {
            BreakLocking();
            return;
        }
        var direction = (focus.ObjectCollider!.Transform.Position - gameCamera.Transform.Position).Unit();
        if (id != lockTargetID) BreakLocking();
        else if (dirToLockTarget != Vector3.Zero) lastDirToLockTarget = direction;
        lockTargetID = id;
        if (dirToLockTarget == Vector3.Zero) (dirToLockTarget, lastDirToLockTarget) = (direction, Vector3.Zero);
        isTargetLocked = true;
        wasTapped |= tapTargetID == id;
    }

    /// <summary>The corrected look input for one camera step.</summary>
    public Vector2 GetCorrectedInput(out bool needUseRawInput, Vector2 input, float deltaTime)
    {
        needUseRawInput = false;
        // An angle divided by this is the speed that turns the camera by it in this step.
        float step = cameraManager.GetSpeedMultiplier() * deltaTime;
        var turn = Vector2.Zero;
        if (Now - tapTime > LookToTapPointPeriod) tapTargetID = RuntimeIDUtils.UndefinedID;
        else if (tapTargetID != RuntimeIDUtils.UndefinedID)
        {
            input = TurnToTap() * ToRadians / step;
            needUseRawInput = true;
        }
        input.X *= isTargetLocked ? SlowedInput : pull.ShareOfTurn(SlowedInput);
        var hand = CameraManager.SpeedOf(input) * step / ToRadians;
        float drift = isTargetLocked ? FollowTarget(input, hand.X, deltaTime) : 0;
        if (!needUseRawInput)
        {
            turn = pull.Turn(hand, deltaTime);
            drift = pull.Follow(hand.X, deltaTime) ?? drift;
        }
        turn.X += drift;
        if (turn == Vector2.Zero) return input;
        if (!needUseRawInput) input = CameraManager.SpeedOf(input);
        needUseRawInput = true;
        return input + turn * ToRadians / step;
    }

    public void BreakLocking()
    {
        isTargetLocked = wasTapped = false;
        lockTargetID = RuntimeIDUtils.UndefinedID;
        dirToLockTarget = lastDirToLockTarget = Vector3.Zero;
    }

    private bool IsPerson(int id)
        => id != RuntimeIDUtils.UndefinedID && (npcManager.IsContainsParentId(id) || pedestrianManager.IsContainsParentId(id));

    /// <summary>Degrees to the left and down.</summary>
    private Vector2 TurnToTap()
    {
        var camera = gameCamera.Transform;
        var toTap = (tapPoint - camera.Position).Unit();
        var between = Vector3.Lerp(camera.Forward, toTap, Math.Clamp((float)(Now - tapTime) / LookToTapPointPeriod, 0, 1));
        return new(Vectors.SignedAngle(between.Along(camera.Up), camera.Forward, camera.Up),
            Vectors.SignedAngle(camera.Forward, between.Along(camera.Right), camera.Right));
    }

    /// <summary>Degrees to the left by which the target has moved on.</summary>
    private float FollowTarget(Vector2 input, float turned, float deltaTime)
    {
        if (lastDirToLockTarget == Vector3.Zero) return 0;
        float drift = Vectors.SignedAngle(lastDirToLockTarget, dirToLockTarget, gameCamera.Transform.Up);
        if (drift == 0 || MathF.Abs(drift) > MaxAngleDiffForAssist) return 0;
        // Where the player steers himself, it goes on from where he looks then.
        bool isSteering = MathF.Abs(input.X) > SteeringInput || AimPull.IsTurningAway(turned, drift, deltaTime);
        dirToLockTarget = isSteering ? Vector3.Zero : lastDirToLockTarget;
        return isSteering ? 0 : drift;
    }
}
