using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Dialing;

/// <summary>
/// Base of all capabilities: things that can be done to an object that is only known by its id. Each stands in a file of its own,
/// together with what happens where nobody offers it.
/// </summary>
public interface IDialableManager : IBean, ICheckID;
