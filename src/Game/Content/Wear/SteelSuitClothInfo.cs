using Halyard.Engine.Animation;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>IK target for a hand, in metres from the hips.</summary>
public readonly record struct HandHold(HumanBone Hand, float Right, float Up, float Ahead);

/// <summary>The flying suit.</summary>
public sealed class SteelSuitClothInfo : ClothesInfo
{
    public Key<SoundInfo> EngineSound { get; init; }

    [SelectiveString("VisualEffect")]
    public string EngineVFX { get; init; } = "";

    /// <summary>IK targets of the hands in flight.</summary>
    public HandHold[] IKPoints { get; init; } = [];

    /// <summary>Bones with jets.</summary>
    public HumanBone[] VFXTransforms { get; init; } = [];
}
