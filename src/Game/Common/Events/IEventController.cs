namespace Halyard.Game.Common.Events;

/// <summary>Event subscription of a service. The service's interface extends it, and the service itself only returns its controller.</summary>
/// <typeparam name="T">The base class of the family of events.</typeparam>
/// <typeparam name="TS">The payload record that all of them carry.</typeparam>
public interface IEventController<T, TS> where T : BaseEvent where TS : struct
{
    protected EventController<T, TS> Events { get; }

    /// <summary>Subscribes to exactly this class of event, without those derived from it.</summary>
    void AddListener<TA>(Action<TS> action, EventContextType eventContextType) where TA : T => Events.AddListener<TA>(action, eventContextType);

    void RemoveListener<TR>(Action<TS> action, EventContextType eventContextType) where TR : T => Events.RemoveListener<TR>(action, eventContextType);
}
