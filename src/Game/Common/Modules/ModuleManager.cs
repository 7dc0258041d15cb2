/*
 * Keeps a table from each manager to its connected modules. PostResolved fills it once by offering
 * all modules to every manager, whose Connect picks the fitting ones and subscribes them.
 * GetModule only searches that table, so it finds nothing before PostResolved has run.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Modules;

/// <summary>Connects the managers and modules of a scene by the type of their entities.</summary>
[Singleton]
public sealed class ModuleManager : Component, IModuleSorter, IPostResolved
{
    [Inject] private readonly IModularEntityManager[] modularEntityManagers = null!;
    [Inject] private readonly IEntityManagerModule[] modules = null!;

    private readonly Dictionary<IModularEntityManager, IReadOnlyList<IEntityManagerModule>> modulesByManager = [];

    public void PostResolved()
    {
        foreach (var manager in modularEntityManagers) modulesByManager.Add(manager, manager.Connect(modules));
    }

    public T? GetModule<T>(IModularEntityManager modularEntityManager) where T : class
    {
        if (!modulesByManager.TryGetValue(modularEntityManager, out var own)) return null;
        // If several modules implement T, the first in Connect's order wins.
        foreach (var module in own)
            if (module is T wanted) return wanted;
        return null;
    }
}
