namespace Halyard.Game.Content;

/// <summary>Stamina costs of a form of the hero.</summary>
[Database("stamina-costs", "StaminaCosts")]
public sealed class PlayerStaminaConfig : ContentInfo
{
    public required StaminaCost[] StaminaConfigs { get; init; }
}
