using System.Diagnostics.CodeAnalysis;
using Halyard.Engine.Objects;
using Halyard.Engine.Preferences;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Saving;

namespace Halyard.Game.Global.Preference.ChangeSets;

/// <summary>
/// A migration of saved games to the next version. Put it on the object of the <see cref="PreferenceVersionManager"/> or below it. It works on the
/// store itself, because nothing else has started yet.
/// </summary>
public abstract class ChangeSet : Component, IBean
{
    protected const string BoughtItemsKey = "BoughtItems", EquippedWeaponsKey = "EquippedWeapons";

    [Inject] protected readonly ISerializationKeyBuilder serializationKeyBuilder = null!;
    [Inject] protected readonly ICryptographyManager cryptographyManager = null!;
    [Inject] protected readonly IJSONSerializer serializer = null!;

    /// <summary>The version after the migration.</summary>
    public required int Ver { get; init; }

    protected PreferenceStore Store => World.Preferences;

    public int Version() => Ver;

    public bool Apply() => ApplyChanges();

    protected abstract bool ApplyChanges();

    /// <summary>Rewrites one saved value; a missing one stays missing.</summary>
    protected void ChangeEncryptedPrefs<T>(string key, Func<T, object> change)
    {
        if (TryRead<T>(key, out var value)) Write(key, change(value));
    }

    protected bool TryRead<T>(string key, [NotNullWhen(true)] out T? value)
    {
        string text = Store.GetText(serializationKeyBuilder.BuildKey(key));
        value = text == "" ? default : serializer.Deserialize<T>(cryptographyManager.Decrypt(text));
        return text != "" && value != null;
    }

    protected void Write(string key, object value)
        => Store.SetText(serializationKeyBuilder.BuildKey(key), cryptographyManager.Encrypt(serializer.Serialize(value)));

    /// <summary>Adds to an amount that the game pays out after its start, and enters it in the list of names, without which nobody reads it.</summary>
    protected void AddPayout(string key, long amount)
    {
        string list = serializationKeyBuilder.GetSerializationPostfix();
        Write(list, (List<string>)[.. TryRead<List<string>>(list, out var names) ? names : [], key]);
        TryRead(key, out int unpaid);
        Write(key, (int)Math.Clamp(unpaid + amount, 0, int.MaxValue));
    }
}
