using System.Collections.Concurrent;
using Halyard.Engine.Logging;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Saving;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Global.Preference;

/// <summary>
/// Saves values in the background. The main thread only copies what has changed. Everything that takes time happens on a thread of its own, in the
/// order of the requests, so saving never holds a frame and an older state never replaces a newer one.
/// </summary>
[Singleton]
[PostResolveDependency(typeof(ISerializationKeyBuilder), typeof(ICryptographyManager), typeof(IJSONSerializer), typeof(IPreferenceVersionManager))]
public sealed class PreferenceManager : Component, IPreferenceManager, IPostResolved
{
    /// <summary>Seconds between two saves, also while play stands still: players buy things in the menu.</summary>
    public const float SerializationCountdown = 30;

    private readonly Dictionary<string, object?> cache = [];
    private readonly HashSet<string> changes = [];
    private readonly HashSet<Type> preparedTypes = [];
    private readonly BlockingCollection<Action> work = [];
    private readonly SlowUpdateProc periodicSave;

    [Inject] private readonly IJSONSerializer serializer = null!;
    [Inject] private readonly ISerializationKeyBuilder serializationKeyBuilder = null!;
    [Inject] private readonly ICryptographyManager cryptoManager = null!;
    private SavedValues? saved;
    private int savedNames;
    private bool isUrgent;

    public PreferenceManager() => periodicSave = new(Save, SerializationCountdown);

    public void PostResolved()
    {
        saved = new(World.Preferences, serializationKeyBuilder, cryptoManager, serializer, World.Log);
        foreach (string name in saved.ReadNames()) cache[name] = saved.Read(name);
        var log = World.Log;
        new Thread(() => Serve(log)) { IsBackground = true, Name = "Saving" }.Start();
    }

    public void SaveValue<T>(string key, T value)
    {
        cache[key] = value;
        changes.Add(key);
        if (value is not (null or ValueType or string) && preparedTypes.Add(value.GetType())) Prepare(value.GetType());
    }

    public T LoadValue<T>(string key, T defaultValue)
    {
        if (cache.TryGetValue(key, out object? value) && value != null)
        {
            if (value is T known) return known;
            World.Log.Warn($"The saved value \"{key}\" is a {value.GetType().Name}, not a {typeof(T).Name}.");
            return defaultValue;
        }
        SaveValue(key, defaultValue);
        return defaultValue;
    }

    /// <summary>Requests a save at the end of the frame, so that a price and what it pays for reach the disk together.</summary>
    public void EmergencySave() => isUrgent = true;

    public bool FinishSaving()
    {
        if (saved == null || work.IsAddingCompleted) return false;
        SaveNow().Wait();
        return !World.Preferences.IsFailing;
    }

    protected override void OnFrame() => periodicSave.ProceedOnFixedUpdate(Clock.UnscaledDelta);

    protected override void OnLateFrame()
    {
        if (isUrgent && !work.IsAddingCompleted) World.Preferences.UrgentWrite = SaveNow();
    }

    protected override void OnSuspend(bool suspended)
    {
        if (suspended) Save();
    }

    protected override void OnQuit() => FinishSaving();

    protected override void OnDestroy()
    {
        // The next game may begin right now and read what this one leaves behind.
        FinishSaving();
        work.CompleteAdding();
    }

    /// <summary>Saves; the task ends as soon as the disk has taken or refused it.</summary>
    private Task SaveNow()
    {
        Save();
        var written = new TaskCompletionSource();
        work.Add(written.SetResult);
        return written.Task;
    }

    /// <summary>Lets a worker prepare the first save of a class. Errors come up again when it is saved.</summary>
    private void Prepare(Type type) => Task.Run(() => Snapshot.Prepare(type, serializer));

    private void Save()
    {
        isUrgent = false;
        if (work.IsAddingCompleted) return;
        var values = new (string, Snapshot)[changes.Count];
        int count = 0;
        foreach (string key in changes) values[count++] = (key, new(cache[key], serializer));
        changes.Clear();
        // Names are added but never removed, so an equal count means the same names. The first save writes them in any case: the list may have been damaged.
        List<string>? names = cache.Count == savedNames ? null : [.. cache.Keys];
        savedNames = cache.Count;
        work.Add(() => saved!.Write(values, names));
    }

    private void Serve(Log log)
    {
        foreach (var action in work.GetConsumingEnumerable())
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                log.Error("Saving failed.", error);
            }
        }
    }
}
