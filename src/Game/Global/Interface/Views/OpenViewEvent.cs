using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>The HUD or the shop has opened.</summary>
public abstract class OpenViewEvent : BaseEvent;

public readonly record struct OpenViewEventParameters(IView View);
