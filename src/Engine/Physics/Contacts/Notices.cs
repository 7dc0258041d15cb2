using Halyard.Engine.Objects;

namespace Halyard.Engine.Physics;

/// <summary>
/// Queues contact and trigger events until the solver is done, so that a listener may destroy, pool and build at will. They go to the components on
/// the own collider's object and on that of its body.
/// </summary>
internal sealed class Notices(Failures failures)
{
    /// <summary>Events of one step in a full street.</summary>
    private const int Usual = 128;

    private readonly List<(Callbacks Kind, ContactSide Touch)> waiting = new(Usual);

    public void Add(Callbacks kind, in ContactSide touch) => waiting.Add((kind, touch));

    /// <summary>Drops the events that nobody is left to hear.</summary>
    public void ForgetDestroyed() => waiting.RemoveAll(static notice => !notice.Touch.Own.IsAlive);

    public void Tell()
    {
        int count = waiting.Count;
        for (int i = 0; i < count; i++)
        {
            var (kind, touch) = waiting[i];
            // An end is told even if the other is gone, or whoever counts his visitors would never come back to zero.
            bool isEnd = kind is Callbacks.ContactEnd or Callbacks.TriggerExit;
            if (!touch.Own.IsSwitchedOn || (!isEnd && !touch.Other.IsSwitchedOn)) continue;
            var place = touch.Own.Object;
            var whole = touch.Own.Body?.Object;
            Tell(place, kind, touch);
            if (whole != null && whole != place) Tell(whole, kind, touch);
        }
        // What the listeners caused is told after the next step.
        waiting.RemoveRange(0, count);
    }

    private void Tell(SceneObject place, Callbacks kind, in ContactSide touch)
    {
        // Whoever counts his visitors has to hear of each, also while he rests after a failure.
        bool isRegular = kind is Callbacks.ContactStay or Callbacks.TriggerStay;
        var components = place.Components;
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if ((component.Callbacks & kind) == 0 || !component.IsSwitchedOn || isRegular && failures.IsResting(component)) continue;
            try
            {
                Call(component, kind, touch);
            }
            catch (Exception error)
            {
                failures.Report(component, $"On{kind}", error);
            }
        }
    }

    private static void Call(Component component, Callbacks kind, in ContactSide touch)
    {
        switch (kind)
        {
            case Callbacks.Contact: component.CallContact(touch.Contact); break;
            case Callbacks.ContactStay: component.CallContactStay(touch.Contact); break;
            case Callbacks.ContactEnd: component.CallContactEnd(touch.Own, touch.Other); break;
            case Callbacks.TriggerEnter: component.CallTriggerEnter(touch.Own, touch.Other); break;
            case Callbacks.TriggerStay: component.CallTriggerStay(touch.Own, touch.Other); break;
            case Callbacks.TriggerExit: component.CallTriggerExit(touch.Own, touch.Other); break;
        }
    }
}
