using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Common.Pools;

/// <summary>
/// The object pools of one scene. The global scene has one for what outlives the missions, and every mission has its own: whatever it took then ends
/// with it.
/// </summary>
[Singleton]
public sealed class PoolManager : Component, IPoolManager, IPostResolved
{
    private const float RefillPeriod = 0.6f;
    private const int RefillCount = 3;

    private readonly Dictionary<string, PoolConfig> poolConfigsByName = [];

    /// <summary>Pools that ran empty, once for each instance to create.</summary>
    private readonly Queue<PoolConfig> fillRequests = new();

    private readonly Queue<PreinitInfo> expected = new();

    private readonly SlowUpdateProc autoFillUpdateProc;

    /// <summary>Creates the pools, without quality presets where a scene stands alone.</summary>
    [Inject] private IQualityPresets[] qualities = [];

    public PoolManager() => autoFillUpdateProc = new(AutoFillSlowUpdate, RefillPeriod);

    /// <summary>Instances to create ahead. The counts are those of the highest quality preset; lower ones start with fewer.</summary>
    public List<PreinitInfo> PreinitConfig { get; init; } = [];

    public void PostResolved()
    {
        int divisor = qualities is [var quality, ..] ? (quality.GetConfigsCount() + 1) / (Math.Max(quality.GetCurrentConfigIndex(), 0) + 1) : 1;
        foreach (var (prefab, count) in PreinitConfig) InitPoolingPrefab(prefab, Math.Max(count / divisor, 1));
    }

    public void InitPoolingPrefab(Template prefab, int initialCount)
    {
        if (initialCount > 0 && !poolConfigsByName.ContainsKey(prefab.Name)) AddPool(prefab, initialCount);
    }

    public void Expect(Template prefab, int count)
    {
        if (!World.Scenes.WaitsForPreparation) expected.Enqueue(new(prefab, count));
    }

    public bool CanGive(Template prefab) => !poolConfigsByName.TryGetValue(prefab.Name, out var pool) || pool.ItemsInUse < PoolConfig.MaximumCount;

    public SceneObject GetFromPool(Template prefab, Vector3 position = default, Quaternion? rotation = null)
    {
        if (!poolConfigsByName.TryGetValue(prefab.Name, out var pool)) pool = AddPool(prefab, 2);
        if (pool.Vacant == 0) pool.Fill(1);
        var copy = pool.Take(position, rotation ?? Quaternion.Identity)
            ?? throw new InvalidOperationException($"No such pool named {prefab.Name}: all {PoolConfig.MaximumCount} copies are in use.");
        if (pool.Vacant == 0 && !fillRequests.Contains(pool))
            for (int i = 0; i < RefillCount; i++) fillRequests.Enqueue(pool);
        copy.Object.IsActive = true;
        copy.Init();
        return copy.Object;
    }

    public T GetFromPool<T>(Template prefab, Vector3 position = default, Quaternion? rotation = null) where T : class
        => GetFromPool(prefab, position, rotation).Get<T>();

    public bool ReturnToPool(SceneObject? thing)
    {
        if (Find(thing) is not { } copy) return false;
        if (!copy.IsInUse) return true;
        copy.EndUse();
        copy.DeInit();
        copy.Pool.PutBack(copy);
        return true;
    }

    public bool ReturnToPool(Component? part) => part is { IsAlive: true } && ReturnToPool(part.Object);

    public bool ReturnToPoolWithDelay(SceneObject? thing, float delay)
    {
        if (Find(thing) is not { IsInUse: true } copy) return false;
        int use = copy.Use;
        After(delay, () =>
        {
            if (copy.Use == use) ReturnToPool(copy);
        });
        return true;
    }

    public bool ReturnToPoolWithDelay(Component? part, float delay) => part is { IsAlive: true } && ReturnToPoolWithDelay(part.Object, delay);

    public bool AddBeforeReturnEvent(SceneObject? thing, Action<SceneObject> callback) => Find(thing)?.AddBeforeReturn(callback) == true;

    public Template? PrefabOf(SceneObject? thing) => Find(thing) is { IsInUse: true } copy ? copy.Pool.Prefab : null;

    protected override void OnFrame()
    {
        if (expected.Count > 0 && !World.Preload.IsBusy) CreateExpected();
        autoFillUpdateProc.ProceedOnFixedUpdate();
    }

    private void CreateExpected()
    {
        while (expected.TryDequeue(out var next))
        {
            var pool = poolConfigsByName.GetValueOrDefault(next.Prefab.Name) ?? AddPool(next.Prefab, 0);
            int made = pool.Fill(next.Count - pool.ItemsInUse - pool.Vacant);
            // They count towards those that it lacks since it has run empty.
            for (int left = fillRequests.Count; left > 0; left--)
                if (fillRequests.Dequeue() is var lacking && (lacking != pool || made-- <= 0)) fillRequests.Enqueue(lacking);
            World.Interlude.Offer();
        }
    }

    private PoolConfig AddPool(Template prefab, int initialCount)
    {
        var pool = new PoolConfig(prefab, Object);
        poolConfigsByName.Add(prefab.Name, pool);
        pool.Fill(initialCount);
        return pool;
    }

    /// <summary>Refills one instance at a time, so that no frame slows down. Pools that may not grow any further are skipped.</summary>
    private void AutoFillSlowUpdate()
    {
        while (fillRequests.TryDequeue(out var pool))
            if (pool.Fill(1) > 0) return;
    }

    private PooledCopy? Find(SceneObject? thing)
        => thing is { IsAlive: true } && thing.Find<PooledCopy>() is { } copy && copy.Pool.Wrapper.Parent == Object ? copy : null;
}
