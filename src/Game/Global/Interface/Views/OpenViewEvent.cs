using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>Raised when the HUD or the shop has opened.</summary>
public abstract class OpenViewEvent : BaseEvent;

public readonly record struct OpenViewEventParameters(IView View);

/// <summary>A controller that raises an event when its view opens: those of the HUD, the weapon selector and the shop.</summary>
public interface IOpenViewSource : IBean, IEventController<OpenViewEvent, OpenViewEventParameters>;
