using Halyard.Game.Bindora;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>Where newer values come from.</summary>
public interface IRemoteConfigSource : IBean
{
    /// <summary>Values by key, as texts. The task may fail, and may end on any thread.</summary>
    Task<IReadOnlyDictionary<string, string>> Fetch();
}
