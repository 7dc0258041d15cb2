/*
 * Holds the strings by which a form of the hero refers to its camera settings; ArchetypeInfo
 * starts from Default, Aim and Ragdoll and compares against the first two to choose a variant.
 */
namespace Halyard.Game.Content;

/// <summary>Names of the settings of the on-foot camera.</summary>
public static class ThirdPersonConfigType
{
    /// <summary>
    /// A form whose NoAimCameraConfigName equals this changes to UnderFire when shot at; one with
    /// BigTransformerDefault keeps that.
    /// </summary>
    public const string Default = "Default";
    public const string Aim = "Aim";
    /// <summary>
    /// Replaces Aim in SightsCameraConfigName only while the form's aiming name is Aim;
    /// BigTransformerAim stays as it is.
    /// </summary>
    public const string Sights = "Sights";
    public const string UnderFire = "UnderFire";
    public const string AirAim = "AirAim";
    public const string Ragdoll = "Ragdoll";
    public const string Climbing = "Climbing";
    public const string Fly = "Fly";
    public const string UnderwaterSwimming = "UnderwaterSwimming";
    public const string WallClimbing = "WallClimbing";
    public const string WallClimbingDefault = "WallClimbingDefault";
    public const string Swimming = "Swimming";
    public const string RopeFlyRagdoll = "RopeFlyRagdoll";
    public const string RopeFlyDefault = "RopeFlyDefault";
    /// <summary>
    /// Forms that name these sets get neither Sights nor UnderFire, as their names differ from Aim
    /// and Default.
    /// </summary>
    public const string DefaultTransformerRagdoll = "DefaultTransformerRagdoll";
    public const string DefaultTransformerAim = "DefaultTransformerAim";
    public const string DefaultTransformerDefault = "DefaultTransformerDefault";
    public const string AircraftTransformerRagdoll = "AircraftTransformerRagdoll";
    public const string AircraftTransformerAim = "AircraftTransformerAim";
    public const string AircraftTransformerDefault = "AircraftTransformerDefault";
    public const string BigTransformerRagdoll = "BigTransformerRagdoll";
    public const string BigTransformerAim = "BigTransformerAim";
    public const string BigTransformerDefault = "BigTransformerDefault";
    public const string MediumTransformerRagdoll = "MediumTransformerRagdoll";
    public const string MediumTransformerAim = "MediumTransformerAim";
    public const string MediumTransformerDefault = "MediumTransformerDefault";
}
