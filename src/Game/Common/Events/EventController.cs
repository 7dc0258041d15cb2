using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Events;

/// <summary>
/// Raises the events of one service. Its owner creates it in its constructor, so nobody can subscribe too early. A listener's exception ends the
/// owner's callback and is logged.
/// </summary>
public sealed class EventController<T, TS> : IEventController<T, TS> where T : BaseEvent where TS : struct
{
    private sealed class Listeners
    {
        public readonly Roster<Action<TS>> Scene = new();
        public readonly Roster<Action<TS>> Global = new();

        public Roster<Action<TS>> Of(EventContextType eventContextType) => eventContextType == EventContextType.Scene ? Scene : Global;
    }

    private readonly Dictionary<Type, Listeners> allEvents = [];

    EventController<T, TS> IEventController<T, TS>.Events => this;

    public void AddListener<TA>(Action<TS> action, EventContextType eventContextType) where TA : T
    {
        if (!allEvents.TryGetValue(typeof(TA), out var listeners)) allEvents.Add(typeof(TA), listeners = new());
        listeners.Of(eventContextType).Add(action, Lifetime.Of(eventContextType));
    }

    public void RemoveListener<TR>(Action<TS> action, EventContextType eventContextType) where TR : T
    {
        if (allEvents.TryGetValue(typeof(TR), out var listeners)) listeners.Of(eventContextType).Remove(action);
    }

    /// <summary>Calls the listeners of the scene and then the global ones, each time the latest first.</summary>
    public void RaiseEvent<TR>(TS eventParameters) where TR : T
    {
        if (!allEvents.TryGetValue(typeof(TR), out var listeners)) return;
        foreach (var listener in listeners.Scene.LastToFirst()) listener(eventParameters);
        foreach (var listener in listeners.Global.LastToFirst()) listener(eventParameters);
    }
}
