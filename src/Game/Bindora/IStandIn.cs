namespace Halyard.Game.Bindora;

/// <summary>
/// Marks a bean that only fills in for a service that is not built yet. It answers where no real bean does, whatever the order in
/// which they were registered.
/// </summary>
public interface IStandIn;
