using Halyard.Engine.Animation;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A target for a hand, in metres from the hips.</summary>
public readonly record struct HandHold(HumanBone Hand, float Right, float Up, float Ahead);

/// <summary>The suit that flies.</summary>
public sealed class SteelSuitClothInfo : ClothesInfo
{
    public Key<SoundInfo> EngineSound { get; init; }

    [SelectiveString("VisualEffect")]
    public string EngineVFX { get; init; } = "";

    /// <summary>Where the hands are held in flight.</summary>
    public HandHold[] IKPoints { get; init; } = [];

    /// <summary>Where its jets burn.</summary>
    public HumanBone[] VFXTransforms { get; init; } = [];
}
