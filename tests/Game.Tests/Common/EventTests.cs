/*
 * Pins down the order in which EventController calls its listeners and what happens when they
 * change the list during a call. Each Listener writes its name and the wind it was given into
 * heard, and Raise returns that list as one text to compare. Calls that a listener raises itself
 * go straight to events, so their lines land in the same text.
 */
using Halyard.Game.Common.Events;

namespace Halyard.Game.Tests.Common;

public class EventTests
{
    private class WeatherEvent : BaseEvent;

    private sealed class StormEvent : WeatherEvent;

    private readonly record struct Weather(int Wind);

    private readonly EventController<WeatherEvent, Weather> events = new();
    private readonly List<string> heard = [];

    /// <summary>
    /// Writes its line before it runs the follow-up, so the lines of a nested event come after it.
    /// Each call makes a new delegate; to remove a listener, a test has to keep the one it added.
    /// </summary>
    private Action<Weather> Listener(string name, Action? then = null) => weather =>
    {
        heard.Add($"{name} {weather.Wind}");
        then?.Invoke();
    };

    private string Raise<T>(int wind) where T : WeatherEvent
    {
        heard.Clear();
        events.RaiseEvent<T>(new(wind));
        return string.Join(", ", heard);
    }

    [Fact]
    public void The_scene_hears_first_each_time_the_latest_first_and_only_the_exact_event()
    {
        foreach (string name in (string[])["A", "B", "C"]) events.AddListener<WeatherEvent>(Listener(name), EventContextType.Scene);
        var global = Listener("D");
        events.AddListener<WeatherEvent>(global, EventContextType.Global);
        // Adding the same listener again changes nothing: D is heard once below, and a single
        // removal ends it.
        events.AddListener<WeatherEvent>(global, EventContextType.Global);
        events.AddListener<StormEvent>(Listener("storm"), EventContextType.Scene);
        Assert.Equal("C 5, B 5, A 5, D 5", Raise<WeatherEvent>(5));
        Assert.Equal("storm 9", Raise<StormEvent>(9));
        events.RemoveListener<WeatherEvent>(global, EventContextType.Global);
        Assert.Equal("C 1, B 1, A 1", Raise<WeatherEvent>(1));
    }

    [Fact]
    public void Listeners_may_come_go_and_raise_while_they_are_called()
    {
        var first = Listener("A");
        events.AddListener<WeatherEvent>(first, EventContextType.Scene);
        events.AddListener<WeatherEvent>(Listener("B"), EventContextType.Scene);
        bool isNested = false;
        Action<Weather> busy = null!;
        busy = Listener("C", () =>
        {
            events.RemoveListener<WeatherEvent>(first, EventContextType.Scene);
            events.RemoveListener<WeatherEvent>(busy, EventContextType.Scene);
            events.AddListener<WeatherEvent>(Listener("late"), EventContextType.Scene);
            // Only a guard against endless nesting: the listener has just removed itself, so the
            // nested event should not reach it.
            if (isNested) return;
            isNested = true;
            events.RaiseEvent<WeatherEvent>(new(2));
        });
        events.AddListener<WeatherEvent>(busy, EventContextType.Scene);
        // C hears 1, drops A and itself, adds "late" and raises 2, which reaches late and B. Then
        // the outer event goes on to B, passing over both the removed A and the new listener.
        Assert.Equal("C 1, late 2, B 2, B 1", Raise<WeatherEvent>(1));
        Assert.Equal("late 3, B 3", Raise<WeatherEvent>(3));
    }
}
