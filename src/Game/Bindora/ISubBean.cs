namespace Halyard.Game.Bindora;

/// <summary>
/// An object that others do not find, but that gets its fields filled on request: <see cref="BindoraContext.InjectDependenciesTo{T}(T)"/>.
/// </summary>
public interface ISubBean;
