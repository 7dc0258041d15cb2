namespace Halyard.Game.Bindora;

/// <summary>An object that gets its fields filled on request (<see cref="BindoraContext.InjectDependenciesTo{T}(T)"/>) but is not found by others.</summary>
public interface ISubBean;
