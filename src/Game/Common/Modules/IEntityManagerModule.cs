using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Modules;

/// <summary>A module that handles one kind of reaction for all entities of a manager: hits, kicks, explosions.</summary>
public interface IEntityManagerModule : IBean;

public interface IEntityManagerModule<in T> : IEntityManagerModule
{
    void AddEntity(T entity);

    void RemoveEntity(T entity);
}
