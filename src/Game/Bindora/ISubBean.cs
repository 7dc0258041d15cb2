namespace Halyard.Game.Bindora;

/// <summary>
/// An object that is not registered, but gets its fields filled on request: <see cref="BindoraContext.InjectDependenciesTo{T}(T)"/>.
/// </summary>
public interface ISubBean;
