namespace Halyard.Game.Global.Consent;

/// <summary>Keys in the engine's plain store: they are written before the preference service exists.</summary>
public static class PrivacyPolicyKeysContainer
{
    public const string PrivacyPolicyAcceptedKey = "PrivacyPolicyAcceptedKey";

    /// <summary>Set if the consent plug-in had a form for this player.</summary>
    public const string EuropeanUserKey = "EuropeanUserKey";
}
