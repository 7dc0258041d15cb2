namespace Halyard.Game.Common.Events;

/// <summary>
/// Base of all event classes. They are never made: a class only names what happened, and a payload record tells the rest. A service
/// has one family of events, which is a base class, its empty subclasses and one payload record for them all.
/// </summary>
public abstract class BaseEvent
{
    protected BaseEvent() { }
}
