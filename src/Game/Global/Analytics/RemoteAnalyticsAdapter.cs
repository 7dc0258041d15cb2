/*
 * Passes user data and the joined event names of the base class on to the client. Each call goes
 * through WhenReady, which runs it at once or hangs it on the ready event, so Init must come
 * before any other call.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Analytics;

/// <summary>Forwards events to the analytics client. Those from before the remote services are ready are queued.</summary>
public sealed class RemoteAnalyticsAdapter : BaseAnalyticsAdapter, IBean
{
    [Inject] private IAnalyticsClient client = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    private IRemoteServicesManager remoteServices = null!;

    public override void Init(IRemoteServicesManager remoteServices)
    {
        // Must be set first, because SetUserProperty below already reads it in WhenReady.
        this.remoteServices = remoteServices;
        string userId = preferenceManager.GetInstallationId();
        SetUserProperty(IAnalyticsClient.SignUpMethodProperty, "Default");
        WhenReady(() => client.SetUserId(userId));
    }

    public override void SetUserProperty(string propName, string value) => WhenReady(() => client.SetUserProperty(propName, value));

    /// <summary>
    /// The array is the base class's own copy, so a queued event keeps its values even if the
    /// caller reuses its dictionary.
    /// </summary>
    protected override void LogEvent(string name, KeyValuePair<string, object>[] parameters) => WhenReady(() => client.LogEvent(name, parameters));

    private void WhenReady(Action call)
    {
        if (remoteServices.IsInit()) call();
        else remoteServices.OnRemoteServicesReady += call;
    }
}
