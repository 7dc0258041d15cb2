using Halyard.Game.Bindora;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>Reports handled errors. Any thread may use it.</summary>
public interface IRemoteServicesManager : IBean
{
    /// <summary>Raised when the service can be used, on any thread.</summary>
    event Action? OnRemoteServicesReady;

    bool IsInit();

    void CrashLog(string message);

    void CrashLogException(Exception exception, bool logLoadedScenes);
}
