/*
 * Remembers whether its view is open; overrides of OnOpen and OnClose must call the base to keep
 * IsOpened right.
 */
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Views;

public abstract class BaseUIController : Component, IUIController
{
    public bool IsOpened { get; private set; }

    public virtual void OnOpen() => IsOpened = true;

    public virtual void OnClose() => IsOpened = false;

    public virtual void OnFocus() { }

    public virtual void OnFocusLost() { }
}
