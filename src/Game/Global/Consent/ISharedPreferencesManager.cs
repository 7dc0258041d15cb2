using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Consent;

/// <summary>Reads the saved answer to the consent form.</summary>
public interface ISharedPreferencesManager : IBean
{
    /// <param name="purpose">Counted from 1.</param>
    bool GetPurposeConsent(int purpose);

    /// <summary>Ids of the advertising partners that he agreed to.</summary>
    IReadOnlyList<string> GetNonIabVendorConsents();
}
