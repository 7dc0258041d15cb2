namespace Halyard.Game.Global.Preference.ChangeSets;

/// <summary>Encrypts a save that was written without encryption. It comes before every migration that reads encrypted values.</summary>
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

/// <summary>Adds the type to the counts of items, which were a bare map.</summary>
public sealed class BoughtItemsFormat : ChangeSet
{
    protected override bool ApplyChanges()
    {
        ChangeEncryptedPrefs<Dictionary<string, int>>(BoughtItemsKey, counts => counts);
        return true;
    }
}

/// <summary>Adds the type to the hero's experience, which was a bare number.</summary>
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
