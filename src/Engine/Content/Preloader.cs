using System.Collections.Concurrent;
using Halyard.Engine.Models;

namespace Halyard.Engine.Content;

/// <summary>
/// Preloads models and animation clips on workers, so that spawning never waits for a file. A spawner names all that it may show while
/// its scene is set up; the loading screen stays until <see cref="IsBusy"/> is false, and <see cref="ModelLibrary.Get"/> answers at once
/// from then on. A stepped world reads nothing ahead, since no player waits for its frames.
/// </summary>
public sealed class Preloader
{
    private readonly World world;
    private readonly Queue<Task<Model>> models = [];
    private readonly List<Task> others = [];
    private readonly List<Model> ready = [];
    private readonly ConcurrentQueue<Model> coming = [];
    private int framesOfDelay;

    internal Preloader(World world) => this.world = world;

    /// <summary>True while something that was named is still being read, or somebody asks for a <see cref="Delay"/>.</summary>
    public bool IsBusy => models.Count > 0 || others.Count > 0 || framesOfDelay > 0;

    /// <summary>All preloaded models in the order of their arrival, for a renderer that uploads their textures before their first sight.</summary>
    public IReadOnlyList<Model> Ready => ready;

    private bool ReadsAhead => !world.Scenes.WaitsForPreparation;

    /// <summary>
    /// Preloads models, named as for <see cref="ModelLibrary.Get"/>. They stay in memory as long as the world; naming one again costs nothing.
    /// </summary>
    public void Models(params IEnumerable<string> names)
    {
        foreach (string name in names)
            if (world.Models.Keep(name) && ReadsAhead) models.Enqueue(world.Models.Load(name));
    }

    /// <summary>Preloads state machines, named as for <see cref="Animation.AnimationSystem.GetMachine"/>, with the clips that they play.</summary>
    public void Machines(params IEnumerable<string> names)
    {
        if (!ReadsAhead) return;
        foreach (string name in names)
            if (world.Animation.GetMachine(name).Clips.Prepare() is { IsCompleted: false } reading) others.Add(reading);
    }

    /// <summary>Does other work on a worker whose result would cost its first user a frame. Whoever needs it earlier has to wait for it.</summary>
    public void Others(Action work)
    {
        if (ReadsAhead) others.Add(world.Failures.Work(() => { work(); return true; }, false, static () => "Something can't be prepared."));
    }

    /// <summary>
    /// Lets a model that was made for a coming scene go to the graphics card while that scene is still being prepared. A renderer that owns the model will
    /// show it. Any thread may call it.
    /// </summary>
    /// <param name="isOftenFar">
    /// Whether it mostly stands far from whoever arrives. Without a graphics card it then waits on the disk until it is first seen, since memory is scarcer there.
    /// </param>
    public void Send(Model model, bool isOftenFar = false)
    {
        if (!world.Picture.IsDrawn) return;
        model.Pack();
        foreach (var mesh in model.Meshes) mesh.IsUploadedOnce = true;
        if (isOftenFar && world.Picture.IsDrawnByProcessor) world.Models.Store(model);
        Announce(model);
    }

    /// <summary>
    /// Lets the renderer get to know a model while the scene that will show it is still being prepared, which else costs the first frame of that scene. Any
    /// thread may call it.
    /// </summary>
    public void Announce(Model model)
    {
        if (world.Picture.IsDrawn) coming.Enqueue(model);
    }

    /// <summary>The next model that was announced or sent, for the renderer; null where there is none.</summary>
    public Model? TakeComing() => coming.TryDequeue(out var model) ? model : null;

    /// <summary>Keeps the loading screen through the next frame: for callers that are still streaming or uploading what will be seen first.</summary>
    public void Delay()
    {
        if (ReadsAhead) framesOfDelay = 2;
    }

    internal void Frame()
    {
        if (framesOfDelay > 0) framesOfDelay--;
        while (models.TryPeek(out var reading) && reading.IsCompleted) ready.Add(models.Dequeue().Result);
        others.RemoveAll(static reading => reading.IsCompleted);
    }
}
