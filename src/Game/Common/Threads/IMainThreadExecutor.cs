using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Threads;

/// <summary>Runs actions from other threads on the main thread, in a later frame.</summary>
public interface IMainThreadExecutor : IBean
{
    /// <summary>Queues an action for the running scene; it is dropped if the scene ends before.</summary>
    void Run(Action runnable);

    void RunGlobal(Action runnable);
}
