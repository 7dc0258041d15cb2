/*
 * Finds who answers for an id by asking the injected managers in turn, and falls back on one
 * shared null object.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Dialing;

[Singleton]
public sealed class UniversalDialer : Component, IUniversalDialer
{
    // It has no state, so all worlds can share it.
    private static readonly IDialableManager Nobody = new DialerNullWrapper();

    [Inject] private readonly IDialableManager[] managerList = null!;

    public T Dial<T>(int checkId, bool checkChildId = false) where T : class, IDialableManager
    {
        // The first match in array order wins, so with checkChildId a carrier's manager may come
        // before the object's own.
        foreach (var manager in managerList)
            if (manager is T able && (able.IsContainsParentId(checkId) || (checkChildId && able.IsContainsChildId(checkId)))) return able;
        // The cast throws for a capability that DialerNullWrapper does not implement, so a new one
        // needs its default there.
        return (T)Nobody;
    }
}
