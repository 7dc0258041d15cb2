using Halyard.Game.Content;

namespace Halyard.Game.Mission.Player;

/// <summary>What a form of the hero pays for his efforts.</summary>
public sealed class PlayerStaminaConfig : ContentInfo
{
    public StaminaCost[] StaminaConfigs { get; init; } = [];
}
