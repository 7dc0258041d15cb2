namespace Halyard.Game.Global.Preference.ChangeSets;

/// <summary>Enciphers a save that was written without the cipher. It comes before every step that reads enciphered values.</summary>
public sealed class Encrypt : ChangeSet
{
    protected override bool ApplyChanges()
    {
        string listName = serializationKeyBuilder.GetSerializationPostfix();
        string list = Store.GetText(serializationKeyBuilder.BuildKey(listName));
        // Enciphered text is Base64 and never begins as JSON does. A second round would make it unreadable.
        if (list is not ['[' or '{', ..]) return true;
        var names = serializer.Deserialize<List<string>>(list) ?? [];
        Write(listName, names);
        foreach (string key in names.Distinct().Select(serializationKeyBuilder.BuildKey))
            if (Store.GetText(key) is { Length: > 0 } text) Store.SetText(key, cryptographyManager.Encrypt(text));
        return true;
    }
}

/// <summary>The counts of items were a bare map; now they carry their type.</summary>
public sealed class BoughtItemsFormat : ChangeSet
{
    protected override bool ApplyChanges()
    {
        ChangeEncryptedPrefs<Dictionary<string, int>>(BoughtItemsKey, counts => counts);
        return true;
    }
}

/// <summary>The hero's experience was a bare number; now it carries its type.</summary>
public sealed class CurrentExpFormat : ChangeSet
{
    protected override bool ApplyChanges()
    {
        ChangeEncryptedPrefs<float>("PlayerExperience", experience => experience);
        return true;
    }
}

/// <summary>Deletes values that the game no longer reads. Their names stay listed, and load as missing.</summary>
public sealed class DeleteUnusedPrefs : ChangeSet
{
    public required string[] PrefsToDelete { get; init; }

    protected override bool ApplyChanges()
    {
        foreach (string name in PrefsToDelete) Store.Delete(serializationKeyBuilder.BuildKey(name));
        return true;
    }
}
