using Halyard.Engine.Logging;

namespace Halyard.Engine.Objects;

/// <summary>
/// The components that want one kind of callback, called in order of creation. Components may come and go while the list is
/// being walked: whoever leaves is not called any more, whoever arrives is called from the next walk on.
/// </summary>
internal sealed class CallbackList(Callbacks callback, Log log)
{
    private static readonly IComparer<Component?> ByAge = Comparer<Component?>.Create((a, b) => a!.Id.CompareTo(b!.Id));

    private readonly List<Component?> members = [];
    private readonly List<Component> arrivals = [];
    private bool hasGaps;

    public int Count => members.Count + arrivals.Count;

    public void Add(Component component) => arrivals.Add(component);

    public void Remove(Component component)
    {
        if (arrivals.Remove(component)) return;
        int index = members.IndexOf(component);
        if (index < 0) return;
        members[index] = null;
        hasGaps = true;
    }

    public void Call(Action<Component> call)
    {
        Settle();
        int count = members.Count;
        for (int i = 0; i < count; i++)
        {
            var component = members[i];
            if (component is null || !component.IsAlive) continue;
            try
            {
                call(component);
            }
            catch (Exception error)
            {
                log.Error($"{component} failed in On{callback}.", error);
            }
        }
    }

    private void Settle()
    {
        if (hasGaps)
        {
            members.RemoveAll(member => member is null);
            hasGaps = false;
        }
        if (arrivals.Count == 0) return;
        bool inOrder = members.Count == 0 || members[^1]!.Id < arrivals[0].Id;
        members.AddRange(arrivals);
        // Objects that come back from a pool are older than the newest ones.
        if (!inOrder || arrivals.Count > 1) members.Sort(ByAge);
        arrivals.Clear();
    }
}
