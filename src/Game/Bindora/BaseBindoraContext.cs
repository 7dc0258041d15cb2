using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>
/// A dependency injection container. It finds the beans of a scene, fills their fields, starts them in the order of their dependencies and only then
/// activates the objects that hold them. Put the context first into its scene: then all this is done before any other component is created.
/// </summary>
public abstract class BaseBindoraContext : Component, BindoraContext
{
    private readonly MultiMap<Type, IBean> singletonContext = new();
    private readonly List<IBean> singletonBeans = [];
    private readonly List<IBean> found = [];
    private readonly PrototypePools prototypes;
    private MultiMap<Type, IBean>? globalContext;

    protected BaseBindoraContext() => prototypes = new(this);

    /// <summary>Templates of which one instance each is created when the context starts; all its beans are registered.</summary>
    public List<Template> SingletonBeanPrefabs { get; init; } = [];

    /// <summary>Objects of the scene whose beans are registered.</summary>
    public List<SceneObject> SingletonBeanPresetObjects { get; init; } = [];

    /// <summary>Templates that get a prototype pool when the context starts.</summary>
    public List<Template> PrototypeBeanPrefabs { get; init; } = [];

    /// <summary>Replaces missing beans by mocks; see <see cref="Mocks"/>.</summary>
    public bool IsTestContext { get; init; }

    internal MultiMap<Type, IBean> SingletonContext => singletonContext;

    internal PrototypePools Prototypes => prototypes;

    public T GetBean<T>(IBean? contextBean = null) where T : class, IBean
        => (T)(Find(typeof(T), prototypes.CopyOf(contextBean)) ?? throw new NoSuchBeanException(Missing(typeof(T))));

    public IReadOnlyList<T> GetBeans<T>(IBean? contextBean = null) where T : class, IBean
    {
        var beans = new List<IBean>();
        Collect(typeof(T), prototypes.CopyOf(contextBean), beans);
        return beans.ConvertAll(bean => (T)bean);
    }

    public SceneObject? GetOwnGameObject(IBean? contextBean) => prototypes.CopyOf(contextBean)?.Object;

    public T InjectDependenciesTo<T>(T obj) where T : class, ISubBean
    {
        Inject(obj, null);
        (obj as IPostInject)?.PostInject();
        return obj;
    }

    public T InjectDependenciesTo<T>() where T : class, ISubBean, new() => InjectDependenciesTo(new T());

    public T InjectDependenciesTo<T>(Type beanType) where T : class, ISubBean
    {
        if (beanType.IsAssignableTo(typeof(Component)))
            throw new BindoraException($"Prototype beans that are engine components are not supported: add {beanType.FullName} to an object first.");
        return InjectDependenciesTo((T)Activator.CreateInstance(beanType)!);
    }

    public T? CreatePrototype<T>(IBean? masterBean = null, SceneObject? parent = null, Vector3 position = default, Quaternion? rotation = null)
        where T : class, IBean
        => prototypes.Take<T>(null, masterBean, parent, position, rotation ?? Quaternion.Identity);

    public T? CreatePrototypeFromPrefab<T>(Template prefab, IBean? masterBean = null, SceneObject? parent = null, Vector3 position = default,
        Quaternion? rotation = null) where T : class, IBean
        => prototypes.Take<T>(prefab, masterBean, parent, position, rotation ?? Quaternion.Identity);

    public Template? PrefabOf(SceneObject? pooledObject) => prototypes.PrefabOf(pooledObject);

    public bool AddBeforeReturnEvent(IBean? bean, Action<SceneObject> contextEvent)
        => prototypes.CopyOf(bean) is { } copy && copy.Pooled.AddBeforeReturn(contextEvent);

    public void MakeBeanKnowALoss(IKnowALoss bean, IBean losingBean) => prototypes.MakeBeanKnowALoss(bean, losingBean);

    public T? FarBean<T>(IBean? closestMasterBean = null) where T : class, IBean => prototypes.FarBeans<T>(closestMasterBean).FirstOrDefault();

    public IReadOnlyList<T> FarBeans<T>(IBean? closestMasterBean = null) where T : class, IBean
        => [.. prototypes.FarBeans<T>(closestMasterBean).Distinct()];

    public bool ReturnBean(IBean? bean) => prototypes.CopyOf(bean) is { } copy && prototypes.Return(copy);

    public bool ReturnBeanWithDelay(IBean? bean, float timeDelay)
    {
        if (prototypes.CopyOf(bean) is not { } copy) return false;
        int use = copy.Pooled.Use;
        After(timeDelay, () =>
        {
            if (copy.Pooled.IsInUse && copy.Pooled.Use == use) prototypes.Return(copy);
        });
        return true;
    }

    public bool IsTest() => IsTestContext;

    /// <summary>Lists all beans and the prototypes in use, for debugging.</summary>
    public string DebugContext() => ContextDump.Of(this);

    /// <summary>Fills all injected fields of an object, as seen from a prototype. The exception names every field that stays empty.</summary>
    internal void Inject(object target, PrototypeCopy? from)
    {
        if (target is Component component) World.Companion<WiringCheck>().NoteInjected(component);
        List<string>? missing = null;
        foreach (var field in BeanClass.Of(target).Fields)
        {
            if (field.WantsAll)
            {
                found.Clear();
                Collect(field.BeanType, from, found);
                field.SetAll(target, found);
            }
            else if (Find(field.BeanType, from) is { } bean) field.Set(target, bean);
            else (missing ??= []).Add($"{Missing(field.BeanType)}, wanted by the field {field} of {target}");
        }
        if (missing != null) throw new NoSuchBeanException(string.Join('\n', missing));
    }

    protected void SetGlobalContext(GlobalContext global)
    {
        if (globalContext != null) throw new BindoraException("GlobalContext is already set");
        globalContext = global.SingletonContext;
    }

    protected void InitBeans()
    {
        World.Companion<WiringCheck>().Watch(World);
        foreach (var prefab in PrototypeBeanPrefabs) prototypes.Prepare(prefab);
        var holders = new List<SceneObject>(SingletonBeanPresetObjects);
        foreach (var prefab in SingletonBeanPrefabs) holders.Add(prefab.Instantiate(World, Object));
        var beans = new List<IBean> { this };
        foreach (var root in Object.Scene.Roots)
            if (root != Object && !holders.Contains(root) && HoldsSingletons(root)) holders.Add(root);
        foreach (var holder in holders)
        {
            ClaimHolder(holder);
            beans.AddRange(holder.AllBelow<IBean>(withInactive: true));
        }
        Register(beans);
        var complete = singletonBeans.FindAll(CanInject);
        new PostResolver(complete, World.Log).Run(World.Interlude.Offer);
        foreach (var holder in holders) holder.IsActive = true;
    }

    /// <summary>Notes that the beans of this object belong to the context from now on.</summary>
    protected virtual void ClaimHolder(SceneObject holder) { }

    private static bool HoldsSingletons(SceneObject root)
    {
        foreach (var component in root.Components)
            if (BeanClass.Of(component).IsSingleton) return true;
        return false;
    }

    private static string Missing(Type type) => $"Couldn't resolve bean by type: {type.FullName}";

    /// <summary>Registers beans. The first one of a type answers for it.</summary>
    private void Register(List<IBean> beans)
    {
        singletonBeans.AddRange(beans.Distinct());
        foreach (var bean in singletonBeans)
            foreach (var type in BeanClass.Of(bean).BeanTypes) singletonContext.Add(type, bean);
    }

    /// <summary>
    /// Whether all dependencies of a bean exist. One that lacks something is logged and disabled; the rest of the scene goes on without it.
    /// </summary>
    private bool CanInject(IBean bean)
    {
        try
        {
            Inject(bean, null);
            return true;
        }
        catch (NoSuchBeanException error)
        {
            World.Log.Error($"{bean} can't start: {error.Message}");
            ((Component)bean).IsEnabled = false;
            return false;
        }
    }

    private IBean? Find(Type type, PrototypeCopy? from)
    {
        for (var copy = from; copy != null; copy = copy.Master)
            if (copy.LocalContext.TryGetValue(type, out var own)) return own;
        return FindSingleton(type) ?? (IsTestContext ? World.Companion<Mocks>().GetMock(type) : null);
    }

    /// <summary>Finds a bean in the scene, then in the global context.</summary>
    internal IBean? FindSingleton(Type type)
    {
        if (singletonContext.TryGetValue(type, out var own)) return own;
        IBean? global = null;
        globalContext?.TryGetValue(type, out global);
        return global;
    }

    private void Collect(Type type, PrototypeCopy? from, List<IBean> into)
    {
        for (var copy = from; copy != null; copy = copy.Master) into.AddRange(copy.LocalContext.ValuesByKey(type));
        into.AddRange(singletonContext.ValuesByKey(type));
        if (globalContext != null) into.AddRange(globalContext.ValuesByKey(type));
        into.AddRange(World.Companion<Mocks>().ValuesByKey(type));
    }
}
