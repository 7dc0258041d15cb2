namespace Halyard.Engine.Objects;

/// <summary>
/// The components that receive one kind of callback, in order of creation. Components may be added and removed during a pass: a removed one is not
/// called any more, an added one is called from the next pass on.
/// </summary>
internal sealed class CallbackList
{
    private readonly Callbacks callback;
    private readonly Failures failures;
    private readonly bool isRegular;
    private readonly List<Component> members = [];
    private readonly List<Component> arrivals = [];
    private readonly Predicate<Component> hasLeft;
    private bool someLeft;

    public CallbackList(Callbacks callback, Failures failures)
    {
        (this.callback, this.failures) = (callback, failures);
        // Rare callbacks, such as the one to save at the end, come to those that rest as well.
        isRegular = callback is Callbacks.Step or Callbacks.Frame or Callbacks.LateFrame;
        hasLeft = component =>
        {
            if (component.IsSwitchedOn) return false;
            component.Listed &= ~callback;
            return true;
        };
    }

    public void Add(Component component)
    {
        // One that left and came back since the last walk still has its place.
        if ((component.Listed & callback) != 0) return;
        component.Listed |= callback;
        arrivals.Add(component);
    }

    /// <summary>Notes that a component was disabled. It stays listed until the next pass, so that a whole city can leave quickly.</summary>
    public void SomeoneLeft() => someLeft = true;

    public void Call(Action<Component> call)
    {
        Settle();
        int count = members.Count;
        for (int i = 0; i < count; i++)
        {
            var component = members[i];
            if (!component.IsSwitchedOn || !component.IsAlive || isRegular && failures.IsResting(component)) continue;
            try
            {
                call(component);
            }
            catch (Exception error)
            {
                failures.Report(component, $"On{callback}", error);
            }
        }
    }

    /// <summary>Removes disabled components. Lists that are rarely called would else keep whole scenes in memory.</summary>
    public void Settle()
    {
        if (someLeft)
        {
            members.RemoveAll(hasLeft);
            arrivals.RemoveAll(hasLeft);
            someLeft = false;
        }
        if (arrivals.Count == 0) return;
        // Objects that come back from a pool are older than the newest ones.
        bool isSorted = members.Count == 0 || members[^1].Id < arrivals[0].Id;
        for (int i = 1; i < arrivals.Count; i++) isSorted &= arrivals[i - 1].Id < arrivals[i].Id;
        members.AddRange(arrivals);
        arrivals.Clear();
        if (!isSorted) members.Sort(static (a, b) => a.Id.CompareTo(b.Id));
    }
}
