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

    /// <inheritdoc/>
    /// <remarks>Reads them at once: on a busy computer a worker may take seconds to begin, and the game would go on with other values until then.</remarks>
    public Task<IReadOnlyDictionary<string, string>> Fetch()
    {
        var values = new Dictionary<string, string>();
        string path = World.Content.PathOf(File);
        if (System.IO.File.Exists(path))
        {
            using var document = JsonDocument.Parse(System.IO.File.ReadAllText(path));
            foreach (var entry in document.RootElement.EnumerateObject()) values.Add(entry.Name, entry.Value.ToString());
        }
        return Task.FromResult<IReadOnlyDictionary<string, string>>(values);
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
