namespace Halyard.Game.Mission.Camera.Effects;

/// <summary>A camera whose view widens with the speed of whom it follows.</summary>
public interface IFOVControlled
{
    CameraFovControllerSettings GetCameraFovControllerSettings();
}
