namespace Halyard.Game.Global.Services;

/// <summary>Which outside services are active. None of them ever uses a network.</summary>
public enum ServiceLevel
{
    /// <summary>Offers only rewarded adverts, on the player's request.</summary>
    Usual,

    /// <summary>All services with local replacements: banners, interstitials, consent, rating, the store and an analytics file.</summary>
    Trial,

    /// <summary>No services, not even rewarded adverts.</summary>
    Off,
}
