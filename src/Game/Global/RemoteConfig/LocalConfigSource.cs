using System.Text.Json;
using Halyard.Engine.Content;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content.Checking;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>Reads parameters from content/remote-parameters.json, without a network.</summary>
[Singleton]
public sealed class LocalConfigSource : Component, IRemoteConfigSource
{
    public const string File = "remote-parameters.json";

    public async Task<IReadOnlyDictionary<string, string>> Fetch()
    {
        string path = World.Content.PathOf(File);
        if (!System.IO.File.Exists(path)) return new Dictionary<string, string>();
        using var document = JsonDocument.Parse(await System.IO.File.ReadAllTextAsync(path));
        return document.RootElement.EnumerateObject().ToDictionary(entry => entry.Name, entry => entry.Value.ToString());
    }

    /// <summary>Checks the file: single values by the names of parameters.</summary>
    public static void Check(ContentAudit audit)
    {
        if (!System.IO.File.Exists(audit.Content.PathOf(File))) return;
        foreach (var (name, value) in DataValue.Read(audit.Content.PathOf(File), audit.FaultsOf(File)).Fields)
        {
            if (!Enum.IsDefined(typeof(RemoteConfigParameterName), name)) value.Fault($"There is no parameter \"{name}\".");
            if (value.IsObject || value.IsList) value.Fault("Here should be a single value.");
        }
    }
}
