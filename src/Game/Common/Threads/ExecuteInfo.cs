using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Threads;

/// <summary>What a running task can ask.</summary>
public sealed class ExecuteInfo
{
    private readonly Lifetime? scene;

    internal ExecuteInfo(Lifetime? scene) => this.scene = scene;

    /// <summary>The scene in which the task began is gone.</summary>
    public bool IsSceneChanged() => scene is { IsOver: true };
}
