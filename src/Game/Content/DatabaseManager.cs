/*
 * Answers lookups from this world's Catalogue, which PostResolved must load before anybody asks.
 * While commands are allowed, OnFrame drives a check each second that loads changed tables anew
 * and copies their values into the existing record objects, so references held elsewhere stay
 * valid.
 */
using System.IO.Enumeration;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Content;

/// <summary>Provides the content of a world, and reloads changed tables for developers.</summary>
[Singleton]
public sealed class DatabaseManager : Component, IDatabaseManager, IPostResolved
{
    private readonly SlowUpdateProc watch;
    private Catalogue catalogue = null!;
    private DateTime readAt;

    public DatabaseManager() => watch = new(TakeOverChanges, 1);

    public void PostResolved()
    {
        // Taken before the files are read, so that a table saved during the reading counts as
        // changed at the next check.
        readAt = DateTime.UtcNow;
        catalogue = Catalogue.Of(World.Content);
        foreach (string fault in catalogue.Faults) World.Log.Error(fault);
    }

    public T GetInfo<T>(string name) where T : class, IInfo
        => catalogue.Find(name) switch
        {
            T info => info,
            null => throw new KeyNotFoundException($"No entity with name `{name}`"),
            var other => throw new InvalidCastException($"`{name}` is a {other.GetType().Name}, not a {typeof(T).Name}."),
        };

    public T GetInfo<T>(Key<T> key) where T : class, IInfo => GetInfo<T>(key.Name);

    public T? FindInfo<T>(string name) where T : class, IInfo => catalogue.Find(name) as T;

    public IReadOnlyList<T> GetAllInfoByType<T>() where T : class, IInfo => catalogue.All<T>();

    public IReadOnlyList<T> GetAllInfoByShopCategory<T>(ShopCategory category) where T : ShopItemInfo
        => [.. catalogue.All<T>().Where(info => info.ShopCategory == category)];

    protected override void OnFrame()
    {
        // Unscaled time lets the check go on while the game is paused, when the scaled delta would
        // be 0.
        if (World.Commands.AreAllowed) watch.ProceedOnFixedUpdate(Clock.UnscaledDelta);
    }

    private void TakeOverChanges()
    {
        // Only the times: a FileInfo for each table, every second, would be more garbage than a street fight makes.
        var changed = new FileSystemEnumerable<DateTime>(World.Content.PathOf("records"), (ref entry) => entry.LastWriteTimeUtc.UtcDateTime).Max();
        if (changed <= readAt) return;
        // Noted before the loading, so a faulty table is reported once and not every second;
        // saving it again gives a newer time and another try.
        readAt = changed;
        var newer = Catalogue.Load(World.Content);
        foreach (string fault in newer.Faults) World.Log.Warn(fault);
        if (newer.Faults.Any()) return;
        catalogue.TakeOver(newer);
        World.Log.Info("Changed content is in use.");
    }
}
