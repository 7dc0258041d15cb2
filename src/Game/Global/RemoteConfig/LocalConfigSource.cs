using System.Text.Json;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>Reads parameters from content/remote-parameters.json, without a network.</summary>
[Singleton]
public sealed class LocalConfigSource : Component, IRemoteConfigSource
{
    private const string File = "remote-parameters.json";

    public async Task<IReadOnlyDictionary<string, string>> Fetch()
    {
        string path = World.Content.PathOf(File);
        if (!System.IO.File.Exists(path)) return new Dictionary<string, string>();
        using var document = JsonDocument.Parse(await System.IO.File.ReadAllTextAsync(path));
        return document.RootElement.EnumerateObject().ToDictionary(entry => entry.Name, entry => entry.Value.ToString());
    }
}
