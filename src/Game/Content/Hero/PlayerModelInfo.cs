using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>Model, size and mass of a form of the hero.</summary>
[Database("hero-models", "PlayerModel")]
public sealed class PlayerModelInfo : ContentInfo
{
    public const string Default = "PlayerModel/Default";

    /// <summary>The model; empty where the form has none of its own.</summary>
    public string Model { get; init; } = "";

    public bool CanBeDressed { get; init; }
    public float ModelHeight { get; init; }
    public float ModelMass { get; init; }

    /// <summary>The sound that plays while he is out of breath.</summary>
    [SelectiveString("SoundTypes")]
    public string LowStaminaSound { get; init; } = "None";
}
