using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A form that changes into something else in play, and is followed by a camera of its own size.</summary>
public abstract class ChangingArchetypeInfo : ArchetypeInfo
{
    /// <summary>The figure that is shown during the change, out of content/models.</summary>
    public string TransitionModel { get; init; } = "";

    /// <summary>The state machine of that figure.</summary>
    public string TransitionAnimator { get; init; } = "";

    public Key<SoundInfo> TransformationSound { get; init; }

    [SelectiveString("ThirdPersonCameraConfig")]
    public string NoAimCameraConfigName { get; init; } = ThirdPersonConfigType.Default;

    [SelectiveString("ThirdPersonCameraConfig")]
    public string AimCameraConfigName { get; init; } = ThirdPersonConfigType.Aim;

    /// <summary>While he lies.</summary>
    [SelectiveString("ThirdPersonCameraConfig")]
    public string RagdollCameraConfigName { get; init; } = ThirdPersonConfigType.Ragdoll;

    public override IEnumerable<string> GetModels() => [.. base.GetModels(), MenuModel, TransitionModel];
}

/// <summary>A robot that changes into a vehicle.</summary>
public sealed class TransformerArchetypeInfo : ChangingArchetypeInfo
{
    /// <summary>Weight of the inverse kinematics that aim his arms.</summary>
    [MinMaxRange(0, 1)]
    public float IkParameter { get; init; } = 1;

    /// <summary>The state machine of the robot on his feet.</summary>
    public string TransformerAnimator { get; init; } = "";

    public Key<VehicleInfo> VehicleName { get; init; }

    /// <summary>Name of the class of the control mode that runs the vehicle.</summary>
    public string VehicleActor { get; init; } = "";

    /// <summary>While he is a vehicle.</summary>
    public Key<PlayerDamageReduceConfig> TransformerVehicleReduceConfig { get; init; }
}

/// <summary>A man who turns into a giant, or the giant who turns back.</summary>
public sealed class MutantArchetypeInfo : ChangingArchetypeInfo
{
    /// <summary>Name of the class of the control mode that runs the change.</summary>
    public string TransitionActor { get; init; } = "";

    /// <summary>The form that he has afterwards; its record names its control mode.</summary>
    public Key<ArchetypeInfo> NextArchetypeName { get; init; }
}
