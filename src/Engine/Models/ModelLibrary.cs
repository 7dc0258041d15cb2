using System.Collections.Concurrent;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;

namespace Halyard.Engine.Models;

/// <summary>Loads each model file once, on a worker, and caches it. "people/hero" is the file models/people/hero.glb in the content folder.</summary>
public sealed class ModelLibrary
{
    private readonly ConcurrentDictionary<string, Lazy<Task<Model>>> models = new();
    private readonly ConcurrentDictionary<(Model Person, Model Parts), Model> combined = new();
    private readonly ConcurrentDictionary<string, bool> kept = new();
    private readonly ImageCache images = new();
    private readonly MeshFile arrays;
    private readonly ContentFolder content;
    private readonly Log log;
    private readonly Func<string, Lazy<Task<Model>>> begin, readHere;

    internal ModelLibrary(ContentFolder content, Log log)
    {
        this.content = content;
        this.log = log;
        arrays = new(MeshFile.FolderOfUser, log);
        begin = name => new(() => Task.Run(() => Read(name, isAhead: true)));
        readHere = name => new(() => Task.FromResult(Read(name, isAhead: false)));
    }

    /// <summary>
    /// The model. One that the <see cref="Preloader"/> was not told of is read by the caller, who would else wait for all that is being preloaded. A
    /// missing one is replaced by a box.
    /// </summary>
    public Model Get(string name) => models.GetOrAdd(name, readHere).Value.GetAwaiter().GetResult();

    /// <summary>Starts loading a model in the background.</summary>
    public Task<Model> Load(string name) => models.GetOrAdd(name, begin).Value;

    /// <summary>The model if it is loaded; else null, and it is being read from now on.</summary>
    public Model? GetIfReady(string name) => Load(name) is { IsCompletedSuccessfully: true } task ? task.Result : null;

    /// <summary>Combines a person with another head or body, without copying meshes.</summary>
    public Model Combine(Model person, Model parts) => combined.GetOrAdd((person, parts), static pair => pair.Person.With(pair.Parts));

    /// <summary>
    /// Removes a model from the cache, so that the file is read anew next time. Whoever has the model keeps it, and a preloaded one stays.
    /// </summary>
    public void Forget(string name)
    {
        if (!kept.ContainsKey(name)) models.TryRemove(name, out _);
    }

    /// <summary>Keeps the arrays of a packed model on the disk until it is seen.</summary>
    internal void Store(Model model)
    {
        model.FindFoliage();
        model.Store(arrays);
    }

    /// <summary>Exempts a model from <see cref="Forget"/>; false where it is exempt already.</summary>
    internal bool Keep(string name) => kept.TryAdd(name, true);

    /// <param name="isAhead">Whether it is not shown at once, so that its arrays would only take up memory.</param>
    private Model Read(string name, bool isAhead)
    {
        string path = content.PathOf($"models/{name}.glb");
        try
        {
            if (SharedModels.Find(path) is { } known) return known;
            if (File.Exists(path))
            {
                var reader = new GltfModelReader(path, name, images, log);
                var model = reader.Read();
                model.Pack();
                if (isAhead) Store(model);
                return reader.IsSound ? SharedModels.Add(path, model, reader.Files) : model;
            }
            log.Error($"{path}: the model \"{name}\" does not exist.");
        }
        catch (Exception error)
        {
            log.Error($"{path}: the model \"{name}\" can't be read.", error);
        }
        return StandIns.Model(name);
    }
}
