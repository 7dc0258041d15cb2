/*
 * Holds the string keys that identify camera behaviours, as compile-time constants with no state
 * or logic; because C# copies a const into the code that uses it, assemblies that reference these
 * must be rebuilt after a value changes.
 */
namespace Halyard.Game.Mission.Camera;

/// <summary>Names of the camera behaviours.</summary>
public static class CameraBehaviourNames
{
    public const string ThirdPersonCameraName = "ThirdPersonCameraBehaviour";
    public const string HardControlThirdPersonCameraBehaviourName = "HardControlThirdPersonCameraBehaviour";
    public const string ThirdPersonCarCameraName = "ThirdPersonCarCameraBehaviour";
    public const string DialogCameraName = "DialogCameraBehaviour";
    public const string CarInWaterCameraName = "CarInWaterCameraName";
    /// <summary>
    /// The value says Tank where the identifier says VehicleWithGun, so a text search for the
    /// runtime string will not lead to uses of this constant; search for both.
    /// </summary>
    public const string ThirdPersonVehicleWithGunCameraName = "ThirdPersonTankCameraBehaviour";
    public const string FreeFallCameraName = "FreeFallCameraBehaviour";
    public const string ParachuteCameraName = "ParachuteCameraBehaviour";
    public const string SkateboardCameraName = "ScateboardCameraBehaviour";
    public const string SelfieStickCameraName = "SelfieStickCameraBehaviour";
    public const string CarBallCameraName = "CarBallCameraBehaviour";
    public const string CarHoldCameraName = "CarHoldCameraBehaviour";
    public const string ViewFromAboveCameraName = "ViewFromAboveCameraBehaviour";
    public const string JailMiniGameCameraBehaviourName = "JailMiniGameCameraBehaviour";
    public const string CashMachineCameraName = "CashMachineCameraBehaviour";
    public const string DriverDialogCameraName = "DriverDialogCameraBehaviour";
    /// <summary>
    /// The small, medium and large dialog keys are three separate strings, also distinct from
    /// DialogCameraName, so an exact comparison with one never matches another.
    /// </summary>
    public const string SmallArchetypeDialogCameraName = "SmallArchetypeDialogCameraBehaviour";
    public const string MediumArchetypeDialogCameraName = "MediumArchetypeDialogCameraBehaviour";
    public const string LargeArchetypeDialogCameraName = "LargeArchetypeDialogCameraBehaviour";
}
