using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Threads;

/// <summary>The context of a running background task.</summary>
public sealed class ExecuteInfo
{
    private readonly Lifetime? scene;

    internal ExecuteInfo(Lifetime? scene) => this.scene = scene;

    /// <summary>Whether the scene in which the task started is gone.</summary>
    public bool IsSceneChanged() => scene is { IsOver: true };
}
