using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>Widens the field of view with the target's speed.</summary>
public sealed class CameraFovController(IFOVControlled behaviour)
{
    private float? lastFOVMultiplier;

    public float GetFOV(float speed, float deltaTime)
    {
        // Asked each time, since they change with the behaviour's config.
        var settings = behaviour.GetCameraFovControllerSettings();
        float target = settings.FOVMultiplierPerSpeedCurve[speed];
        float last = lastFOVMultiplier ?? target;
        lastFOVMultiplier = last + (target - last) * Numbers.Approach(1 / settings.FOVLerpRate, deltaTime);
        return lastFOVMultiplier.Value;
    }
}
