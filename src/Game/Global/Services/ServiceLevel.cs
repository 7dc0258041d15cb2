namespace Halyard.Game.Global.Services;

/// <summary>Which of the outside services run. None of them ever uses a network.</summary>
public enum ServiceLevel
{
    /// <summary>Rewarded adverts, when the player asks for one, and nothing else.</summary>
    Usual,

    /// <summary>Everything, against local layers: banners, interstitials, consent, rating, the store and an analytics file.</summary>
    Trial,

    /// <summary>Not even rewarded adverts.</summary>
    Off,
}
