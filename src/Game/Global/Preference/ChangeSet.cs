using Halyard.Engine.Objects;
using Halyard.Engine.Preferences;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Saving;

namespace Halyard.Game.Global.Preference;

/// <summary>
/// One step from an older form of saved games to a newer one. Put it on the object of the <see cref="PreferenceVersionManager"/> or below
/// it. It works on the store itself, because nothing else has started yet.
/// </summary>
public abstract class ChangeSet : Component, IBean
{
    [Inject] protected readonly ISerializationKeyBuilder serializationKeyBuilder = null!;
    [Inject] protected readonly ICryptographyManager cryptographyManager = null!;
    [Inject] protected readonly IJSONSerializer serializer = null!;

    /// <summary>The version that it leads to.</summary>
    public required int Ver { get; init; }

    protected PreferenceStore Store => World.Preferences;

    public int Version() => Ver;

    public bool Apply() => ApplyChanges();

    protected abstract bool ApplyChanges();

    /// <summary>Rewrites one saved value; one that is missing stays so.</summary>
    protected void ChangeEncryptedPrefs<T>(string key, Func<T, object> change)
    {
        string place = serializationKeyBuilder.BuildKey(key);
        string text = Store.GetText(place);
        if (text == "") return;
        var value = serializer.Deserialize<T>(cryptographyManager.Decrypt(text))!;
        Store.SetText(place, cryptographyManager.Encrypt(serializer.Serialize(change(value))));
    }
}
