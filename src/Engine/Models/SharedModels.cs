using System.Collections.Concurrent;
using Halyard.Engine.Content;

namespace Halyard.Engine.Models;

/// <summary>
/// The models that this program has read, for its other worlds. PERF: a run of tests makes a thousand worlds, which would read the same files again and again. A
/// model goes when no world has it any more.
/// </summary>
internal static class SharedModels
{
    private static readonly ConcurrentDictionary<string, (WeakReference<Model> Model, IReadOnlyList<(string Path, long Stamp)> Files)> Known = new();

    /// <summary>A copy for one world; null if none is known, or if a file that it came from has changed.</summary>
    public static Model? Find(string path)
        => Known.TryGetValue(path, out var known) && known.Model.TryGetTarget(out var model)
            && known.Files.All(static file => ContentFolder.StampOf(file.Path) == file.Stamp) ? model.Copy() : null;

    /// <summary>Takes a model that was just read, and answers the copy for the world that has read it.</summary>
    public static Model Add(string path, Model model, IReadOnlyList<(string Path, long Stamp)> files)
    {
        Known[path] = (new(model), files);
        return model.Copy();
    }
}
