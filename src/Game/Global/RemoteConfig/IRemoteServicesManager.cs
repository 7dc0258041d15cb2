using Halyard.Game.Bindora;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>One place for the whole game to report what went wrong although play went on. Any thread may use it.</summary>
public interface IRemoteServicesManager : IBean
{
    /// <summary>The service can be used. It may be told on any thread.</summary>
    event Action? OnRemoteServicesReady;

    bool IsInit();

    void CrashLog(string message);

    void CrashLogException(Exception exception, bool logLoadedScenes);
}
