namespace Halyard.Game.Content;

/// <summary>What a form of the hero pays for his efforts.</summary>
[Database("stamina-costs", "StaminaCosts")]
public sealed class PlayerStaminaConfig : ContentInfo
{
    public StaminaCost[] StaminaConfigs { get; init; } = [];
}
