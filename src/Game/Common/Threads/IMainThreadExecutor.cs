using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Threads;

/// <summary>The way back from other threads: what is handed in from anywhere runs on the main thread in a later frame.</summary>
public interface IMainThreadExecutor : IBean
{
    /// <summary>For the running scene; dropped if it ends before.</summary>
    void Run(Action runnable);

    void RunGlobal(Action runnable);
}
