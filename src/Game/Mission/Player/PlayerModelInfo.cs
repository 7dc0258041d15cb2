using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Player;

/// <summary>How a form of the hero looks, and how large and heavy it is.</summary>
public sealed class PlayerModelInfo : ContentInfo
{
    /// <summary>Out of content/models.</summary>
    public required string Model { get; init; }

    public bool CanBeDressed { get; init; }
    public float ModelHeight { get; init; }
    public float ModelMass { get; init; }

    /// <summary>Heard while he is out of breath.</summary>
    [SelectiveString("SoundTypes")]
    public string LowStaminaSound { get; init; } = "None";
}
