namespace Halyard.Game.Global.Consent;

public enum ConsentStatus { UNKNOWN = 0, NOT_REQUIRED = 1, REQUIRED = 2, OBTAINED = 3 }

/// <summary>A consent service: decides whether a player needs a form, shows it and saves the answer.</summary>
public interface IConsentPlugin
{
    /// <param name="useDebugGeography">Treats the player as a European wherever he is.</param>
    void RequestConsentInfo(IConsentCallback callback, bool useDebugGeography);

    void LoadForm();

    void ShowForm();

    void ResetConsentState();
}

/// <summary>Receives the plug-in's results, on any thread.</summary>
public interface IConsentCallback
{
    void OnConsentInfoUpdateSuccess(bool isConsentFormAvailable);

    void OnConsentInfoUpdateFailure(string message);

    void OnConsentFormLoadSuccess(ConsentStatus status);

    void OnConsentFormLoadFailure(string message);

    void OnConsentFormDismissed(string message);
}
