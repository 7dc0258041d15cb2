namespace Halyard.Game.Common.Events;

/// <summary>
/// The base of all event classes. They are never instantiated: a class only names what happened, and a payload record has the data. Each service has
/// one family of events: a base class, its empty subclasses and one payload record for them all.
/// </summary>
public abstract class BaseEvent
{
    protected BaseEvent() { }
}
