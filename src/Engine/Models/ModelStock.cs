using Halyard.Engine.Logging;

namespace Halyard.Engine.Models;

/// <summary>Keeps models that were made at run time for several worlds of one program. Their arrays lie on the disk.</summary>
public sealed class ModelStock
{
    // It outlives every world, so nobody is there to be told that the disk is full. The models stay in memory then.
    private readonly MeshFile arrays = new(MeshFile.FolderOfUser, new Log());

    /// <summary>Takes a new model that nobody has shown, and that nobody will show but by its <see cref="Model.CopyFor"/>.</summary>
    public Model Keep(Model model)
    {
        model.Pack();
        model.Store(arrays);
        // The rest of the materials belongs to the world that made it, whose images would never go.
        return model.CopyFor(static material => new() { Name = material.Name });
    }
}
