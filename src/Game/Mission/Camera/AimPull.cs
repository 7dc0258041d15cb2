using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Engine.Time;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Camera;

/// <summary>
/// Aim magnetism: pulls the view of a raised gun onto an attacker whom the crosshair just misses. That is mostly up from the ground before his feet,
/// where it lies after turning to him with a view that looks a little down.
/// </summary>
internal sealed class AimPull(ICameraManager cameraManager, INPCManager npcManager, Eye gameCamera)
{
    /// <summary>Degrees up, down and to the side of the crosshair in which it reaches a body.</summary>
    private const float ReachUp = 10, ReachDown = 4, ReachAside = 2.5f;

    /// <summary>The same to the side under a stick, which is coarser than a finger. From there on it also slows down toward him.</summary>
    private const float ReachAsideOfStick = 6;

    /// <summary>The same in the moment in which a gamepad raises the gun or its sights, how many seconds that is, and the largest speed in it.</summary>
    private const float ReachAsideAtFirst = 22, FirstSeconds = 0.5f, MaxSpeedAtFirst = 140;

    /// <summary>Share by which the measured speed of a target follows the true one in a step.</summary>
    private const float SpeedShare = 0.3f;

    private const float FarthestTarget = 45;

    /// <summary>Share of the gap that it closes in a second, and its largest angular speed in degrees a second.</summary>
    private const float Rate = 6, MaxSpeed = 35;

    /// <summary>Angular speed in degrees a second with which the player turns away on purpose.</summary>
    private const float TurningAway = 2;

    /// <summary>The part of a body that is worth a shot: metres to either side of its middle, and shares of its height.</summary>
    private const float HalfWidth = 0.12f, Hips = 0.55f, Head = 0.97f;

    /// <summary>Metres from there to the outside of an arm.</summary>
    private const float Arm = 0.25f;

    private readonly List<(int ID, Box Body)> pursuers = [];
    private Box? target;

    /// <summary>Who the target is, where he was in the last step, and how many degrees to the right he moves in a second.</summary>
    private (int ID, float Yaw, float Speed)? walk;

    /// <summary>When the gun or its sights were raised; none while it is down.</summary>
    private double? raisedAt;

    private bool hadSights;

    private bool IsUnderStick => gameCamera.World.Input.LastDevice == Device.Gamepad;

    private bool IsFirst => IsUnderStick && gameCamera.Clock.Now < raisedAt + FirstSeconds;

    /// <summary>Selects the nearest one to the crosshair whom nothing hides, neither a wall nor a friend.</summary>
    /// <param name="hunted">Id of the hero: only who is after him attracts the view.</param>
    /// <param name="hasSights">Whether he looks over the sights, and does not only fire from the hip.</param>
    public void FindTarget(int hunted, bool hasSights)
    {
        target = null;
        int found = RuntimeIDUtils.UndefinedID;
        if (raisedAt == null || hasSights && !hadSights) raisedAt = gameCamera.Clock.Now;
        hadSights = hasSights;
        float reachAside = IsFirst ? ReachAsideAtFirst : IsUnderStick ? ReachAsideOfStick : ReachAside;
        npcManager.FindPursuers(hunted, pursuers);
        float least = float.PositiveInfinity;
        foreach (var (id, body) in pursuers)
        {
            var gap = GapTo(body);
            float distance = Vector3.Distance(body.Centre, gameCamera.Transform.Position);
            // Beside somebody at arm's length there are many degrees to his middle.
            bool isInReach = distance < FarthestTarget && MathF.Abs(gap.X) < reachAside + Angle(Arm, distance) && gap.Y is > -ReachDown and < ReachUp;
            if (isInReach && gap.Length() < least && IsSeen(id, body)) (least, target, found) = (gap.Length(), body, id);
        }
        Watch(found);
    }

    public void Stop() => (target, walk, raisedAt, hadSights) = (null, null, null, false);

    /// <summary>What is left of a turn to the side: least where the crosshair is right above or below somebody in reach.</summary>
    public float ShareOfTurn(float least)
    {
        if (target is not { } body) return 1;
        float gap = MathF.Abs(GapTo(body).X);
        return gap == 0 ? least : IsUnderStick ? float.Lerp(least, 1, MathF.Min(gap / ReachAsideOfStick, 1)) : 1;
    }

    /// <summary>
    /// Degrees to the left by which a stick's view goes along with a target that walks, also while the player steers: then only what he himself lacks. None
    /// without a target.
    /// </summary>
    /// <param name="turned">What the player himself turns it by.</param>
    public float? Follow(float turned, float deltaTime)
    {
        if (!IsUnderStick || walk is not { } seen) return null;
        float along = -seen.Speed * deltaTime;
        return IsTurningAway(turned, along, deltaTime) ? 0 : along - Math.Clamp(turned, MathF.Min(0, along), MathF.Max(0, along));
    }

    /// <summary>Whether the player turns the view against what the help does to it, which then lets him go.</summary>
    public static bool IsTurningAway(float turned, float helped, float deltaTime) => turned * helped < 0 && MathF.Abs(turned) > TurningAway * deltaTime;

    /// <summary>Degrees to the left and down by which it turns the view in a step.</summary>
    /// <param name="turned">What the player himself turns it by.</param>
    public Vector2 Turn(Vector2 turned, float deltaTime)
    {
        if (target is not { } body || deltaTime <= 0) return Vector2.Zero;
        var gap = GapTo(body);
        var pull = -gap * (MathF.Min(Rate, (IsFirst ? MaxSpeedAtFirst : MaxSpeed) / MathF.Max(gap.Length(), 0.01f)) * deltaTime);
        return new(IsTurningAway(turned.X, pull.X, deltaTime) ? 0 : pull.X, IsTurningAway(turned.Y, pull.Y, deltaTime) ? 0 : pull.Y);
    }

    private void Watch(int id)
    {
        if (target is not { } body)
        {
            walk = null;
            return;
        }
        float yaw = (body.Centre - gameCamera.Transform.Position).Yaw();
        walk = (id, yaw, walk is { } last && last.ID == id
            ? float.Lerp(last.Speed, Math.Clamp(Numbers.TurnBetween(last.Yaw, yaw) / Clock.Step, -MaxSpeed, MaxSpeed), SpeedShare) : 0);
    }

    /// <summary>Degrees to the right and up from the crosshair to the nearest part that is worth a shot.</summary>
    private Vector2 GapTo(Box body)
    {
        var camera = gameCamera.Transform;
        var way = body.Centre - camera.Position;
        float distance = way.Flat().Length(), height = body.Size.Y, feet = body.Min.Y - camera.Position.Y;
        float aside = Numbers.TurnBetween(camera.Forward.Yaw(), way.Yaw()), pitch = camera.Forward.Pitch();
        float halfWidth = Angle(HalfWidth, distance);
        return new(aside - Math.Clamp(aside, -halfWidth, halfWidth),
            Math.Clamp(pitch, Angle(feet + height * Hips, distance), Angle(feet + height * Head, distance)) - pitch);
    }

    private static float Angle(float size, float distance) => float.RadiansToDegrees(MathF.Atan2(size, distance));

    private bool IsSeen(int id, Box body)
    {
        var chest = body.Centre + Vector3.UnitY * (body.Size.Y * 0.2f);
        return cameraManager.CastCameraRayByScreenPoint(cameraManager.WorldToScreenPoint(chest)).HitId == id;
    }
}
