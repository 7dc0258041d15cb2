using System.Globalization;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Consent;

/// <summary>The local consent service. It has a form for players whose system is set to a country of the European Economic Area.</summary>
public sealed class LocalConsentPlugin : Component, IConsentPlugin
{
    private static readonly string[] EconomicArea = "AT BE BG CY CZ DE DK EE ES FI FR GR HR HU IE IS IT LI LT LU LV MT NL NO PL PT RO SE SI SK".Split(' ');

    /// <summary>The computer's region. The current culture is that of the player's language, which has none.</summary>
    private readonly string region = CultureInfo.InstalledUICulture.Name.Split('-')[^1];

    private IConsentCallback callback = null!;

    public required SceneObject Form { get; init; }

    private LocalServices Services => World.Companion<LocalServices>();

    public void RequestConsentInfo(IConsentCallback callback, bool useDebugGeography)
    {
        this.callback = callback;
        Services.Answer(this, () =>
        {
            if (!Services.IsWorking) callback.OnConsentInfoUpdateFailure("The consent service does not answer.");
            else callback.OnConsentInfoUpdateSuccess(useDebugGeography || EconomicArea.Contains(region));
        });
    }

    public void LoadForm() => Services.Answer(this, () =>
    {
        if (!Services.IsWorking) callback.OnConsentFormLoadFailure("The consent form could not be loaded.");
        else callback.OnConsentFormLoadSuccess(ConsentRecord.Exists(World.Preferences) ? ConsentStatus.OBTAINED : ConsentStatus.REQUIRED);
    });

    public void ShowForm() => SetShown(true);

    public void ResetConsentState() => ConsentRecord.Forget(World.Preferences);

    /// <summary>Saves the answer; called by the form's buttons.</summary>
    public void Answer(bool agrees)
    {
        ConsentRecord.Write(World.Preferences, agrees);
        SetShown(false);
        callback.OnConsentFormDismissed("");
    }

    private void SetShown(bool isShown) => Form.IsActive = Form.Get<FocusScope>().IsOpen = isShown;
}
