namespace Halyard.Engine.Scenes;

/// <summary>
/// Loads and unloads the scenes of a world. Requests are queued and carried out between two frames, in order. Loading a scene alone goes like this:
/// old objects destroyed, <see cref="Unloaded"/> raised for each old scene, the new tree built whole, its creation callbacks, <see cref="Loaded"/>
/// raised, its start callbacks.
/// </summary>
public sealed class SceneCollection
{
    private readonly record struct Request(Scene Scene, SceneBlueprint? Blueprint, LoadMode Mode, Task Prepared);

    private readonly World world;
    private readonly Dictionary<string, SceneBlueprint> blueprints = [];
    private readonly Dictionary<SceneBlueprint, Task> preparations = [];
    private readonly List<Request> requests = [];
    private readonly List<Scene> loaded = [];
    private Scene active;

    internal SceneCollection(World world)
    {
        this.world = world;
        Kept = new(world, "(kept)") { State = SceneState.Loaded };
        active = Kept;
    }

    /// <summary>Raised after a scene's creation callbacks and before its start callbacks.</summary>
    public event Action<Scene, LoadMode>? Loaded;

    /// <summary>Raised after the objects of a scene are gone.</summary>
    public event Action<Scene>? Unloaded;

    /// <summary>The scene of objects that outlive every other one; new objects land here while no scene is loaded.</summary>
    public Scene Kept { get; }

    public IReadOnlyList<Scene> All => loaded;

    /// <summary>Whether a scene is on its way.</summary>
    public bool IsBusy => requests.Count > 0;

    /// <summary>The scene that new root objects are added to.</summary>
    public Scene Active
    {
        get => active;
        set => active = value.IsLoaded ? value : throw new InvalidOperationException($"Scene {value.Name} is not loaded.");
    }

    /// <summary>Blocks a frame until background preparation is done, so that stepped worlds load at the same step each time.</summary>
    public bool WaitsForPreparation { get; set; } = true;

    public void Register(SceneBlueprint blueprint) => blueprints.Add(blueprint.Name, blueprint);

    public bool Knows(string name) => blueprints.ContainsKey(name);

    /// <summary>Requests a scene. It is returned at once, still empty; null if no scene has that name.</summary>
    public Scene? Load(string name, LoadMode mode)
    {
        if (!blueprints.TryGetValue(name, out var blueprint))
        {
            world.Log.Error($"There is no scene named \"{name}\".");
            return null;
        }
        var scene = new Scene(world, name);
        Prepare(name);
        preparations.Remove(blueprint, out var prepared);
        requests.Add(new(scene, blueprint, mode, prepared!));
        return scene;
    }

    /// <summary>Starts the background preparation of a scene that will be loaded soon.</summary>
    public void Prepare(string name)
    {
        if (!blueprints.TryGetValue(name, out var blueprint)) return;
        // What failed for a load that nobody wanted in the end gets another chance.
        if (preparations.TryGetValue(blueprint, out var known) && !known.IsFaulted) return;
        preparations[blueprint] = blueprint.Prepare?.Invoke(world) ?? Task.CompletedTask;
    }

    /// <summary>Unloads a scene, or cancels the request for one.</summary>
    public void Unload(Scene scene)
    {
        if (requests.RemoveAll(request => request.Scene == scene && request.Blueprint != null) > 0) scene.State = SceneState.Unloaded;
        else requests.Add(new(scene, null, LoadMode.Added, Task.CompletedTask));
    }

    /// <summary>The scene of that name that is loaded or requested.</summary>
    public Scene? Find(string name)
    {
        foreach (var scene in loaded)
            if (scene.Name == name) return scene;
        foreach (var request in requests)
            if (request.Blueprint != null && request.Scene.Name == name) return request.Scene;
        return null;
    }

    /// <summary>The first component of a class or interface in any scene, kept objects last.</summary>
    public T? FindComponent<T>(bool withInactive = false) where T : class
    {
        foreach (var scene in loaded)
            if (scene.Find<T>(withInactive) is { } found) return found;
        return Kept.Find<T>(withInactive);
    }

    public List<T> AllComponents<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in loaded) scene.Collect(found, withInactive);
        Kept.Collect(found, withInactive);
        return found;
    }

    /// <summary>Carries out all requests that are ready, including those made meanwhile.</summary>
    internal void Work()
    {
        while (requests.Count > 0)
        {
            var request = requests[0];
            if (!request.Prepared.IsCompleted && !WaitsForPreparation) return;
            if (!request.Prepared.IsCompleted) ((IAsyncResult)request.Prepared).AsyncWaitHandle.WaitOne();
            requests.RemoveAt(0);
            if (request.Blueprint == null) Remove(request.Scene);
            else if (request.Prepared.IsFaulted) Fail(request.Scene, request.Blueprint, request.Prepared.Exception!.GetBaseException());
            else Enter(request.Scene, request.Blueprint, request.Mode);
        }
    }

    internal void UnloadAll()
    {
        while (loaded.Count > 0) Remove(loaded[^1]);
    }

    private void Enter(Scene scene, SceneBlueprint blueprint, LoadMode mode)
    {
        if (mode == LoadMode.Alone)
        {
            var leaving = loaded.ToArray();
            loaded.Clear();
            active = Kept;
            foreach (var old in leaving) Clear(old);
            foreach (var old in leaving) Tell(old);
            world.Clock.SceneStart = world.Clock.Now;
        }
        scene.State = SceneState.Loaded;
        loaded.Add(scene);
        if (loaded.Count == 1) active = scene;
        try
        {
            world.Build(() => blueprint.Build(scene));
        }
        catch (Exception error)
        {
            world.Lifecycle.AbandonBuild();
            loaded.Remove(scene);
            if (active == scene) active = loaded.Count > 0 ? loaded[0] : Kept;
            Clear(scene);
            Fail(scene, blueprint, error);
            return;
        }
        // A listener may leave or fail without the others missing the news.
        foreach (var listener in Delegate.EnumerateInvocationList(Loaded))
            world.Failures.Guard(() => listener(scene, mode), $"A listener failed when scene {scene.Name} was loaded.");
    }

    private void Remove(Scene scene)
    {
        if (!loaded.Remove(scene)) return;
        if (active == scene) active = loaded.Count > 0 ? loaded[0] : Kept;
        Clear(scene);
        Tell(scene);
    }

    private void Clear(Scene scene)
    {
        while (scene.RootList.Count > 0) world.Lifecycle.DestroyNow(scene.RootList[^1]);
        world.Physics.ForgetDestroyed();
        scene.State = SceneState.Unloaded;
    }

    private void Tell(Scene scene)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Unloaded))
            world.Failures.Guard(() => listener(scene), $"A listener failed when scene {scene.Name} was unloaded.");
    }

    private void Fail(Scene scene, SceneBlueprint blueprint, Exception error)
    {
        scene.State = SceneState.Failed;
        world.Log.Error($"Scene {scene.Name} could not be loaded.", error);
        if (blueprint.IsVital) throw new InvalidOperationException($"Scene {scene.Name} could not be loaded: {error.Message}", error);
    }
}
