using System.Collections.Concurrent;
using System.Reflection;

namespace Halyard.Engine.Objects;

/// <summary>Flags for the callbacks that a component class overrides; the engine calls no others. Their methods are named "On…".</summary>
[Flags]
public enum Callbacks
{
    None = 0,
    Step = 1 << 0,
    Frame = 1 << 1,
    LateFrame = 1 << 2,
    Contact = 1 << 3,
    ContactStay = 1 << 4,
    ContactEnd = 1 << 5,
    TriggerEnter = 1 << 6,
    TriggerStay = 1 << 7,
    TriggerExit = 1 << 8,
    Pose = 1 << 9,
    Suspend = 1 << 10,
    Quit = 1 << 11,
}

/// <summary>Tells which callbacks a class of components overrides.</summary>
public static class CallbackFinder
{
    // Classes never change while the program runs, so all worlds share what was found out about them.
    private static readonly ConcurrentDictionary<Type, Callbacks> Found = new();

    public static Callbacks Of(Type component) => Found.GetOrAdd(component, Read);

    private static Callbacks Read(Type component)
    {
        var found = Callbacks.None;
        foreach (var callback in Enum.GetValues<Callbacks>())
        {
            if (callback == Callbacks.None) continue;
            var method = component.GetMethod($"On{callback}", BindingFlags.Instance | BindingFlags.NonPublic)!;
            if (method.DeclaringType != typeof(Component)) found |= callback;
        }
        return found;
    }
}
