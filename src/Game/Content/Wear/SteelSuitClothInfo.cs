using Halyard.Engine.Animation;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>The suit that flies.</summary>
public sealed class SteelSuitClothInfo : ClothesInfo
{
    public Key<SoundInfo> EngineSound { get; init; }

    [SelectiveString("VisualEffect")]
    public string EngineVFX { get; init; } = "";

    /// <summary>Where its jets burn.</summary>
    public HumanBone[] VFXTransforms { get; init; } = [];
}
