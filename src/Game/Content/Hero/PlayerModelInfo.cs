using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>How a form of the hero looks, and how large and heavy it is.</summary>
[Database("hero-models", "PlayerModel")]
public sealed class PlayerModelInfo : ContentInfo
{
    public const string Default = "PlayerModel/Default";

    /// <summary>Out of content/models; empty where the form has no figure of its own.</summary>
    public string Model { get; init; } = "";

    public bool CanBeDressed { get; init; }
    public float ModelHeight { get; init; }
    public float ModelMass { get; init; }

    /// <summary>Heard while he is out of breath.</summary>
    [SelectiveString("SoundTypes")]
    public string LowStaminaSound { get; init; } = "None";
}
