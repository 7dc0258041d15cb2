using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Threads;

/// <summary>One worker for slow work, one task after the other. Tasks must not touch the world: see <see cref="IMainThreadExecutor"/>.</summary>
public interface IExternalThreadExecutor : IBean
{
    /// <summary>Global tasks go first. Those of a scene are dropped if it ends before their turn.</summary>
    void Run(Action<ExecuteInfo> action, EventContextType contextType);

    /// <summary>Forgets all tasks that have not begun.</summary>
    void StopAll();
}
