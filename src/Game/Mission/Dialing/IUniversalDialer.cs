using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Dialing;

public interface IUniversalDialer : IBean
{
    /// <summary>The manager that owns an entity and implements T, else a null object; so call T's operation on the result without a check.</summary>
    /// <param name="checkId">The runtime id of the object.</param>
    /// <param name="checkChildId">Whether the manager of what carries the object will do as well.</param>
    T Dial<T>(int checkId, bool checkChildId = false) where T : class, IDialableManager;
}
