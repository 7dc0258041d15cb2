using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>Widens the field of view with the target's speed.</summary>
public sealed class CameraFovController(IFOVControlled behaviour)
{
    /// <summary>Part of the view by which it counts as having arrived.</summary>
    private const float Arrived = 0.02f;

    private float? lastFOVMultiplier;
    private float rate;

    public float GetFOV(float speed, float deltaTime)
    {
        // Asked each time, since they change with the behaviour's config.
        var settings = behaviour.GetCameraFovControllerSettings();
        float target = settings.FOVMultiplierPerSpeedCurve[speed];
        float last = lastFOVMultiplier ?? target;
        // After a look over a gun it widens as fast as it has closed.
        rate = MathF.Abs(target - last) < Arrived ? settings.FOVLerpRate : MathF.Max(rate, settings.FOVLerpRate);
        lastFOVMultiplier = last + (target - last) * Numbers.Approach(1 / rate, deltaTime);
        return lastFOVMultiplier.Value;
    }
}
