using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Modules;

/// <summary>A manager that leaves the reactions of its entities to modules. Neither knows the other; see <see cref="ModuleManager"/>.</summary>
public interface IModularEntityManager : IBean
{
    /// <summary>Lets those modules follow the manager's entities that can, and says which.</summary>
    internal IReadOnlyList<IEntityManagerModule> Connect(IReadOnlyList<IEntityManagerModule> modules);
}

/// <summary>Implement this one: raise the two events when the manager wins and loses an entity.</summary>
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
