using Halyard.Game.Bindora;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>Provides newer values of the parameters.</summary>
public interface IRemoteConfigSource : IBean
{
    /// <summary>Fetches values by key, as strings. The task may fail, and may end on any thread.</summary>
    Task<IReadOnlyDictionary<string, string>> Fetch();
}
