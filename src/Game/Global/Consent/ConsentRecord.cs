/*
 * Keeps the answer to the consent form as two texts in the preference store, one for purposes and
 * one for partners. The static methods take the store as a parameter, so the start-up scene can
 * use them without this component; the instance methods read the same keys later.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Preferences;
using Halyard.Game.Global.Adverts.Network;

namespace Halyard.Game.Global.Consent;

/// <summary>The saved answer to the consent form.</summary>
public sealed class ConsentRecord : Component, ISharedPreferencesManager
{
    /// <summary>Id of the purpose of storing information on the device.</summary>
    public const int StoragePurpose = 1;

    private const string PurposesKey = "ConsentPurposes", VendorsKey = "ConsentVendors";
    private const char Separator = '.';

    /// <summary>
    /// A refusal counts as an answer too, since it is saved as "0".
    /// </summary>
    public static bool Exists(PreferenceStore store) => store.Has(PurposesKey);

    public static void Write(PreferenceStore store, bool agrees)
    {
        store.SetTexts([new(PurposesKey, agrees ? "1" : "0"), new(VendorsKey, agrees ? string.Join(Separator, NetworkAds.PartnerIds) : "")]);
        store.Flush();
    }

    public static void Forget(PreferenceStore store)
    {
        store.Delete(PurposesKey);
        store.Delete(VendorsKey);
    }

    /// <summary>
    /// The text holds one character for each purpose. After agreement it is "1": purpose 1 reads
    /// index 0 and is granted, while purpose 2 lies past the end and counts as refused.
    /// </summary>
    public bool GetPurposeConsent(int purpose) => World.Preferences.GetText(PurposesKey).ElementAtOrDefault(purpose - 1) == '1';

    public IReadOnlyList<string> GetNonIabVendorConsents() => World.Preferences.GetText(VendorsKey).Split(Separator, StringSplitOptions.RemoveEmptyEntries);
}
