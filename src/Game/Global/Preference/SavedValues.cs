using Halyard.Engine.Logging;
using Halyard.Engine.Preferences;
using Halyard.Game.Common.Saving;

namespace Halyard.Game.Global.Preference;

/// <summary>Reads and writes values in the store: as encrypted JSON with their type, beside a list of their names.</summary>
internal sealed class SavedValues(PreferenceStore store, ISerializationKeyBuilder keys, ICryptographyManager cipher, IJSONSerializer serializer, Log log)
{
    private const string DamagedEnding = ".damaged";

    private readonly HashSet<string> unwritable = [];

    /// <summary>
    /// The names of all values; none where not a single one can be read. That is no damage: the game has another key than the one that wrote them, so the
    /// file is left as it is.
    /// </summary>
    public string[] ReadNames()
    {
        string list = keys.GetSerializationPostfix(), listKey = keys.BuildKey(list), prefix = keys.BuildKey("");
        if (CanRead(listKey) && Read(list) is List<string> names) return [.. names.Distinct()];
        // The values may still be there, whoever harmed or removed the list.
        string[] found = [.. store.KeysThatBeginWith(prefix).Where(key => key != listKey && !key.Contains(DamagedEnding) && store.GetText(key) != "")];
        if (found.Length == 0 || Array.Exists(found, CanRead))
        {
            Read(list);
            return Array.ConvertAll(found, key => key[prefix.Length..]);
        }
        log.Error("Nothing in the saved game can be deciphered. It is left as it is, and nothing is saved.");
        store.Report(ReadTrouble.Unreadable);
        return [];
    }

    /// <summary>A saved value; null if it is missing. One that can't be read is set aside.</summary>
    public object? Read(string name)
    {
        string key = keys.BuildKey(name);
        string text = store.GetText(key);
        if (text == "") return null;
        try
        {
            return serializer.Deserialize(cipher.Decrypt(text));
        }
        catch (Exception error)
        {
            store.KeepCopy(DamagedEnding);
            store.Report(ReadTrouble.DamagedValue);
            string aside = key + DamagedEnding;
            for (int i = 2; store.Has(aside); i++) aside = key + DamagedEnding + i;
            store.SetText(aside, text);
            store.Delete(key);
            log.Error($"The saved value \"{name}\" can't be read. It was put aside as \"{aside}\", and the game goes on without it.", error);
            return null;
        }
    }

    /// <summary>Writes values in one transaction.</summary>
    public void Write(IReadOnlyList<(string Name, Snapshot Value)> values, List<string>? names)
    {
        var texts = new Dictionary<string, string>();
        foreach (var (name, value) in values) Add(texts, name, value);
        if (names != null) Add(texts, keys.GetSerializationPostfix(), new(names, serializer));
        store.SetTexts(texts);
        store.Flush();
    }

    private bool CanRead(string key)
    {
        if (store.GetText(key) == "") return false;
        try
        {
            return serializer.Deserialize(cipher.Decrypt(store.GetText(key))) != null;
        }
        catch (Exception)
        {
            // Whoever reads it for good says what is wrong with it.
            return false;
        }
    }

    private void Add(Dictionary<string, string> texts, string name, Snapshot value)
    {
        try
        {
            texts[keys.BuildKey(name)] = cipher.Encrypt(value.ToJson(serializer));
        }
        catch (Exception error)
        {
            if (unwritable.Add(name)) log.Error($"\"{name}\" can't be saved, and keeps the value that it was saved with last.", error);
        }
    }
}
