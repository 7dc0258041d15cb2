using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Threads;

/// <summary>
/// Runs slow work on one background thread, one task after the other. Tasks must not touch the world: see <see cref="IMainThreadExecutor"/>.
/// </summary>
public interface IExternalThreadExecutor : IBean
{
    /// <summary>Queues a task. Global ones go first; those of a scene are dropped if it ends before their turn.</summary>
    void Run(Action<ExecuteInfo> action, EventContextType contextType);

    /// <summary>Drops all tasks that have not started.</summary>
    void StopAll();
}
