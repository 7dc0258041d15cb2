/*
 * Hands out pooled copies of templates and takes them back. Prepare builds a pool and notes which
 * bean types its template holds, so that Take can also find a pool by type alone. Take links the
 * copy to its master, injects its beans, starts them and then activates it; Return undoes this,
 * slaves included. Copies stay in the maps after their return, so lookups also test whether a copy
 * is alive and in use.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Bindora;

/// <summary>The prototype pools of a context: instances of templates whose components are beans, injected anew each time they are taken.</summary>
internal sealed class PrototypePools(BaseBindoraContext context)
{
    private const int InitialCount = 2;

    private readonly Dictionary<string, PoolConfig> poolConfigsByName = [];
    private readonly MultiMap<Type, PoolConfig> beanToPoolConfig = new();
    private readonly Dictionary<PooledCopy, PrototypeCopy> copies = [];
    private readonly Dictionary<IBean, PrototypeCopy> beanToCopy = [];

    /// <summary>All instances in use, in the order of their creation.</summary>
    public IEnumerable<PrototypeCopy> InUse => copies.Values.Where(copy => copy.Pooled is { IsAlive: true, IsInUse: true });

    /// <summary>
    /// Pools are keyed by template name, so two templates of one context must not share a name: the
    /// second would get the pool of the first.
    /// </summary>
    public PoolConfig Prepare(Template prefab)
    {
        if (poolConfigsByName.TryGetValue(prefab.Name, out var pool)) return pool;
        pool = new(prefab, context.Object);
        var beans = prefab.Original(context.World).AllBelow<IBean>(withInactive: true);
        foreach (var type in beans.SelectMany(bean => BeanClass.Of(bean).BeanTypes).Distinct()) beanToPoolConfig.Add(type, pool);
        poolConfigsByName.Add(prefab.Name, pool);
        pool.Fill(InitialCount);
        return pool;
    }

    /// <summary>The instance that holds a bean, while it is in use.</summary>
    public PrototypeCopy? CopyOf(IBean? bean)
        => bean != null && beanToCopy.TryGetValue(bean, out var copy) && copy.Pooled is { IsAlive: true, IsInUse: true } ? copy : null;

    public Template? PrefabOf(SceneObject? thing)
        => thing?.Find<PooledCopy>() is { IsInUse: true } pooled && copies.ContainsKey(pooled) ? pooled.Pool.Prefab : null;

    /// <summary>
    /// Without a prefab, the first prepared pool whose template holds a T serves. The result is
    /// null if the pool gives nothing or the copy has no T.
    /// </summary>
    public T? Take<T>(Template? prefab, IBean? master, SceneObject? parent, Vector3 position, Quaternion rotation) where T : class, IBean
    {
        PoolConfig? pool;
        if (prefab != null) pool = Prepare(prefab);
        else if (!beanToPoolConfig.TryGetValue(typeof(T), out pool))
            throw new NoSuchBeanException($"Cannot allocate prefab with provided IBean: {typeof(T).FullName}");

        // An empty pool grows by what is in use: with 2 out it asks for 2 more, with none out for
        // 1.
        if (pool.Vacant == 0) pool.Fill(Math.Max(pool.ItemsInUse, 1));
        if (pool.Take(position, rotation, parent) is not { } pooled) return null;
        var copy = Know(pooled);
        // The master is linked before injection, so that a lookup can climb to it. A master bean
        // that is on no copy in use counts as none.
        copy.Serve(CopyOf(master));
        foreach (var bean in copy.Beans) context.Inject(bean, copy);
        // A second loop, so that each bean finds its neighbours injected when it starts.
        foreach (var bean in copy.Beans) (bean as IPostResolved)?.PostResolved();
        pooled.Object.IsActive = true;
        return copy.LocalContext.TryGetValue(typeof(T), out var wanted) ? (T)wanted : null;
    }

    public bool Return(PrototypeCopy copy)
    {
        // Beans hear of the return while their slaves and injected fields are still there. Each
        // slave then leaves the list through Serve, which ends the loop below.
        foreach (var bean in copy.Beans) (bean as IPreReturned)?.PreReturned();
        while (copy.Slaves.Count > 0) Return(copy.Slaves[0]);
        copy.Pooled.EndUse();
        copy.Serve(null);
        // Nothing on a sleeping copy may keep what belongs to others.
        foreach (var bean in copy.Beans)
            foreach (var field in BeanClass.Of(bean).Fields) field.Set(bean, null);
        copy.Pooled.Pool.PutBack(copy.Pooled);
        return true;
    }

    /// <summary>
    /// A watcher on a prototype is told only if its own copy is in use at that time; any other
    /// watcher is told regardless.
    /// </summary>
    public void MakeBeanKnowALoss(IKnowALoss watcher, IBean losingBean)
    {
        bool isPrototype = beanToCopy.ContainsKey(watcher);
        CopyOf(losingBean)?.Pooled.AddBeforeReturn(lost =>
        {
            if (!isPrototype || CopyOf(watcher) != null) watcher.KnowALoss(lost, losingBean);
        });
    }

    /// <summary>
    /// Beans on other instances; see <see cref="BindoraContext.FarBeans{T}"/>. One may come more than once, where several have the same master.
    /// </summary>
    public IEnumerable<T> FarBeans<T>(IBean? closestMasterBean) where T : class, IBean
    {
        // Checked at the call itself, while the sequence below is lazy and walks the copies as the
        // caller iterates.
        if (!beanToPoolConfig.ContainsKey(typeof(T)))
            throw new NoSuchBeanException($"Cannot find related pool config to bean type: {typeof(T).FullName}");
        var closest = CopyOf(closestMasterBean);
        return InUse.SelectMany(copy => BeansUpTo(copy, closest, typeof(T))).Cast<T>();
    }

    /// <summary>
    /// For a slave S of M with M as closest, this yields the beans of S, then of M, and stops. If
    /// closest is null or not among the masters, the singletons follow.
    /// </summary>
    private IEnumerable<IBean> BeansUpTo(PrototypeCopy from, PrototypeCopy? closest, Type type)
    {
        for (var copy = from; copy != null; copy = copy.Master)
        {
            foreach (var bean in copy.LocalContext.ValuesByKey(type)) yield return bean;
            if (copy == closest) yield break;
        }
        foreach (var bean in context.SingletonContext.ValuesByKey(type)) yield return bean;
    }

    private PrototypeCopy Know(PooledCopy pooled)
    {
        if (copies.TryGetValue(pooled, out var copy)) return copy;
        copy = new(pooled);
        copies.Add(pooled, copy);
        foreach (var bean in copy.Beans) beanToCopy.Add(bean, copy);
        return copy;
    }
}
