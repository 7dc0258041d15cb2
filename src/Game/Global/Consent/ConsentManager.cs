using System.Collections.Concurrent;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Consent;

/// <summary>
/// Runs the start-up scene: players who need a consent form get it, everybody else passes the privacy gate. A plug-in that fails never blocks the
/// start.
/// </summary>
public sealed class ConsentManager : Component, IConsentCallback
{
    /// <summary>Name of a file that, beside the saved game, makes the plug-in treat a developer as a European.</summary>
    public const string DebugDeviceFile = "testdeviceid.txt";

    private readonly ConcurrentQueue<Action> tasks = new();

    public required IConsentPlugin Plugin { get; init; }
    public required PrivacyPolicyManager PrivacyPolicyManager { get; init; }

    public void OnConsentInfoUpdateSuccess(bool isConsentFormAvailable)
    {
        World.Log.Info($"IsConsentFormAvailable = {isConsentFormAvailable}");
        tasks.Enqueue(() => World.Preferences.SetBool(PrivacyPolicyKeysContainer.EuropeanUserKey, isConsentFormAvailable));
        if (isConsentFormAvailable) Plugin.LoadForm();
        else tasks.Enqueue(PrivacyPolicyManager.Init);
    }

    public void OnConsentInfoUpdateFailure(string message)
    {
        World.Log.Warn(message);
        tasks.Enqueue(() =>
        {
            if (World.Preferences.GetBool(PrivacyPolicyKeysContainer.EuropeanUserKey)) PrivacyPolicyManager.LoadMainScene();
            else PrivacyPolicyManager.Init();
        });
    }

    public void OnConsentFormLoadSuccess(ConsentStatus status)
    {
        World.Log.Info($"ConsentStatus = {status}");
        if (status == ConsentStatus.REQUIRED) Plugin.ShowForm();
        else tasks.Enqueue(PrivacyPolicyManager.LoadMainScene);
    }

    public void OnConsentFormLoadFailure(string message)
    {
        World.Log.Warn(message);
        tasks.Enqueue(PrivacyPolicyManager.LoadMainScene);
    }

    public void OnConsentFormDismissed(string message)
    {
        if (message != "") World.Log.Warn(message);
        Plugin.LoadForm();
    }

    protected override void OnStart()
        => Plugin.RequestConsentInfo(this, World.Preferences.Folder is { } folder && File.Exists(Path.Combine(folder, DebugDeviceFile)));

    protected override void OnFrame()
    {
        if (tasks.TryDequeue(out var task)) task();
    }
}
