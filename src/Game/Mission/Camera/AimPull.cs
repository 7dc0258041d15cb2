using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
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

    /// <summary>The same to the side in the moment in which a gamepad raises the gun, how many seconds that is, and the largest speed in it.</summary>
    private const float ReachAsideAtFirst = 22, FirstSeconds = 0.5f, MaxSpeedAtFirst = 90;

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

    /// <summary>When the gun was raised; none while it is down.</summary>
    private double? raisedAt;

    /// <summary>Whether the crosshair is right above or below somebody in reach.</summary>
    public bool IsInLine => target is { } body && GapTo(body).X == 0;

    private bool IsFirst => gameCamera.World.Input.LastDevice == Device.Gamepad && gameCamera.Clock.Now < raisedAt + FirstSeconds;

    /// <summary>Selects the nearest one to the crosshair whom nothing hides, neither a wall nor a friend.</summary>
    /// <param name="hunted">Id of the hero: only who is after him attracts the view.</param>
    public void FindTarget(int hunted)
    {
        target = null;
        raisedAt ??= gameCamera.Clock.Now;
        float reachAside = IsFirst ? ReachAsideAtFirst : ReachAside;
        npcManager.FindPursuers(hunted, pursuers);
        float least = float.PositiveInfinity;
        foreach (var (id, body) in pursuers)
        {
            var gap = GapTo(body);
            float distance = Vector3.Distance(body.Centre, gameCamera.Transform.Position);
            // Beside somebody at arm's length there are many degrees to his middle.
            bool isInReach = distance < FarthestTarget && MathF.Abs(gap.X) < reachAside + Angle(Arm, distance) && gap.Y is > -ReachDown and < ReachUp;
            if (isInReach && gap.Length() < least && IsSeen(id, body)) (least, target) = (gap.Length(), body);
        }
    }

    public void Stop() => (target, raisedAt) = (null, null);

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
