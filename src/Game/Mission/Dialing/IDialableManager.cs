using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Dialing;

/// <summary>
/// The base of all capabilities: operations on an entity that is only known by its id. Each is in a file of its own, together with the null object's
/// default.
/// </summary>
public interface IDialableManager : IBean, ICheckID;
