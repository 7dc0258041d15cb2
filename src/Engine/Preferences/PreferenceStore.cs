using System.Text.Json;
using Halyard.Engine.Logging;

namespace Halyard.Engine.Preferences;

/// <summary>
/// A persistent key-value store of strings and integers. Reads and writes go to memory; <see cref="Flush"/> writes them to the disk. Any thread may
/// use it.
/// </summary>
public sealed class PreferenceStore
{
    private readonly Lock valueGate = new();
    private readonly Lock fileGate = new();
    private readonly SortedDictionary<string, object> values = new(StringComparer.Ordinal);
    private readonly SafeFile? file;
    private readonly string path = "";
    private readonly Log log;
    private bool hasChanged;
    private volatile bool isFailing;

    /// <param name="path">The file; none for a store that forgets.</param>
    public PreferenceStore(string? path, Log log)
    {
        this.log = log;
        if (path == null) return;
        this.path = path;
        file = new(path);
        file.Read(TryLoad, complaint => log.Error(complaint));
        // The first write fails then and says so, before there is something to lose.
        hasChanged = values.Count > 0 && !file.HasRoom();
    }

    /// <summary>The folder of the file, for what belongs beside it.</summary>
    public string? Folder => file == null ? null : Path.GetDirectoryName(Path.GetFullPath(path));

    /// <summary>Fault that was found when the file was read.</summary>
    public ReadTrouble ReadTrouble => file?.Trouble ?? ReadTrouble.None;

    /// <summary>Notes a fault of the values, which only whoever knows their meaning can find. A worse one that is known already stays.</summary>
    public void Report(ReadTrouble trouble)
    {
        if (file != null && trouble > file.Trouble) file.Trouble = trouble;
    }

    /// <summary>The last write of something that the player is about to see. His screen waits for it, so that he never loses what it has shown.</summary>
    public Task UrgentWrite { get; set; } = Task.CompletedTask;

    /// <summary>True after a failed write until one succeeds: there are changes that the disk does not hold.</summary>
    public bool IsFailing => isFailing;

    public bool Has(string key)
    {
        lock (valueGate) return values.ContainsKey(key);
    }

    /// <summary>The string of a key; "" if it is missing or holds an integer.</summary>
    public string GetText(string key) => Get(key) as string ?? "";

    /// <summary>The integer of a key; 0 if it is missing or holds a string.</summary>
    public int GetInteger(string key) => Get(key) is int number ? number : 0;

    public void SetText(string key, string value) => Set(key, value);

    public void SetInteger(string key, int value) => Set(key, value);

    /// <summary>Sets several strings in one transaction: no file will ever hold only some of them.</summary>
    public void SetTexts(IEnumerable<KeyValuePair<string, string>> texts)
    {
        lock (valueGate)
            foreach (var (key, text) in texts) Set(key, text);
    }

    public void Delete(string key)
    {
        lock (valueGate) hasChanged |= values.Remove(key);
    }

    public string[] KeysThatBeginWith(string prefix)
    {
        lock (valueGate) return [.. values.Keys.Where(key => key.StartsWith(prefix, StringComparison.Ordinal))];
    }

    /// <summary>Runs several changes as a transaction: if one of them throws, all are rolled back.</summary>
    public void ChangeTogether(Action change)
    {
        lock (valueGate)
        {
            var before = values.ToArray();
            try
            {
                change();
            }
            catch
            {
                values.Clear();
                foreach (var (key, value) in before) values.Add(key, value);
                throw;
            }
        }
    }

    /// <summary>Copies the file to a backup that no later write touches. Where that is impossible, nothing is written until it succeeds.</summary>
    public void KeepCopy(string ending)
    {
        try
        {
            lock (fileGate) file?.KeepCopy(ending);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The next write fails for the same reason, and the player is told of that.
            log.Warn($"No copy of {path} could be kept yet.", error);
        }
    }

    /// <summary>Writes all changes to the disk. False if that failed: nothing is lost, and the next call tries again.</summary>
    public bool Flush()
    {
        lock (fileGate)
        {
            string text;
            lock (valueGate)
            {
                if (!hasChanged || file == null) return true;
                text = JsonSerializer.Serialize(values);
                hasChanged = false;
            }
            try
            {
                file.Write(text);
                isFailing = false;
                return true;
            }
            catch (Exception error)
            {
                if (!isFailing) log.Error($"Preferences could not be written to {file.Path}.", error);
                isFailing = true;
                lock (valueGate) hasChanged = true;
                return false;
            }
        }
    }

    private object? Get(string key)
    {
        lock (valueGate) return values.GetValueOrDefault(key);
    }

    private void Set(string key, object value)
    {
        ArgumentNullException.ThrowIfNull(value);
        lock (valueGate)
        {
            if (values.TryGetValue(key, out object? old) && old.Equals(value)) return;
            values[key] = value;
            hasChanged = true;
        }
    }

    /// <summary>Loads all values of a file's text, or none if any of them is invalid.</summary>
    private bool TryLoad(string text)
    {
        var read = new List<(string Key, object Value)>();
        try
        {
            using var document = JsonDocument.Parse(text);
            if (document.RootElement.ValueKind != JsonValueKind.Object) return false;
            foreach (var entry in document.RootElement.EnumerateObject())
            {
                if (entry.Value.ValueKind == JsonValueKind.String) read.Add((entry.Name, entry.Value.GetString()!));
                else if (entry.Value.ValueKind == JsonValueKind.Number && entry.Value.TryGetInt32(out int number)) read.Add((entry.Name, number));
                else return false;
            }
        }
        catch (JsonException)
        {
            return false;
        }
        foreach (var (key, value) in read) values[key] = value;
        return true;
    }
}
