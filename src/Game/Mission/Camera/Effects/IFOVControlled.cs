namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>A camera whose field of view widens with the target's speed.</summary>
public interface IFOVControlled
{
    CameraFovControllerSettings GetCameraFovControllerSettings();
}
