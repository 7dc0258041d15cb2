namespace Halyard.Game.Bindora;

/// <summary>A component that others find by its interfaces: the container registers it and fills its <see cref="InjectAttribute"/> fields.</summary>
public interface IBean;
