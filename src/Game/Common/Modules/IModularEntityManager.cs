using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Modules;

/// <summary>A manager that delegates the reactions of its entities to modules. Neither knows the other; see <see cref="ModuleManager"/>.</summary>
public interface IModularEntityManager : IBean
{
    /// <summary>Connects the modules that support the manager's entities, and returns them.</summary>
    internal IReadOnlyList<IEntityManagerModule> Connect(IReadOnlyList<IEntityManagerModule> modules);
}

/// <summary>The interface to implement. Raise the two events when the manager gains and loses an entity.</summary>
public interface IModularEntityManager<T> : IModularEntityManager, IEventController<ModularEntityManagerEvent, ModularEntityManagerEventInfo<T>>
{
    IReadOnlyList<IEntityManagerModule> IModularEntityManager.Connect(IReadOnlyList<IEntityManagerModule> modules)
    {
        var own = modules.OfType<IEntityManagerModule<T>>().ToArray();
        AddListener<EntityControlAddedEvent>(added =>
        {
            foreach (var module in own) module.AddEntity(added.Entity);
        }, EventContextType.Scene);
        AddListener<EntityControlRemovedEvent>(removed =>
        {
            foreach (var module in own) module.RemoveEntity(removed.Entity);
        }, EventContextType.Scene);
        return own;
    }
}
