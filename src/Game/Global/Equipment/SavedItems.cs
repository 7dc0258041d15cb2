using Halyard.Engine.Logging;
using Halyard.Game.Content;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Equipment;

/// <summary>An ordered set of records that is saved by their names.</summary>
internal sealed class SavedItems<T> where T : class, IInfo
{
    private readonly IPreferenceManager preferenceManager;
    private readonly string key;
    private readonly List<T> items = [];
    private readonly HashSet<string> names = [];

    /// <summary>Loads the set. A name that the content no longer has is dropped and logged.</summary>
    public SavedItems(string key, IPreferenceManager preferenceManager, IDatabaseManager databaseManager, Log log)
    {
        (this.key, this.preferenceManager) = (key, preferenceManager);
        foreach (string name in preferenceManager.LoadValue(key, new List<string>()))
        {
            if (databaseManager.FindInfo<T>(name) is { } item) Add(item);
            else log.Warn($"\"{name}\" is dropped from {key}: there is no such {typeof(T).Name}.");
        }
    }

    public IReadOnlyList<T> All => items;

    public bool Contains(string name) => names.Contains(name);

    /// <summary>Adds a record; false if it is there already. Like <see cref="Remove"/>, it does not save.</summary>
    public bool Add(T item)
    {
        if (!names.Add(item.GetName())) return false;
        items.Add(item);
        return true;
    }

    public bool Remove(T item) => names.Remove(item.GetName()) && items.Remove(item);

    /// <summary>The latest record that matches. The argument is passed through, so that the search allocates nothing.</summary>
    public T? Find<TArgument>(TArgument argument, Func<T, TArgument, bool> fits)
    {
        for (int i = items.Count - 1; i >= 0; i--)
            if (fits(items[i], argument)) return items[i];
        return null;
    }

    public void Save() => preferenceManager.SaveValue(key, items.ConvertAll(item => item.GetName()));
}
