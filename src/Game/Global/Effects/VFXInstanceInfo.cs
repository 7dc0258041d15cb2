using Halyard.Engine.Particles;

namespace Halyard.Game.Global.Effects;

/// <summary>An instance of an effect in use.</summary>
public sealed class VFXInstanceInfo(int instanceKey, BaseVFXRendererController rendererController)
{
    private bool isStopped;

    public int InstanceKey => instanceKey;
    public BaseVFXRendererController RendererController => rendererController;

    /// <summary>Game time of the last playback; -1 before.</summary>
    public double StartTime { get; private set; } = -1;

    /// <summary>Whether nothing of it is visible any more. One without particles is visible until it is stopped.</summary>
    public bool IsIdle => rendererController.Object.Find<ParticleSystem>() is { } particles ? !particles.IsShowing : isStopped;

    public void NoteStart() => (StartTime, isStopped) = (rendererController.Clock.Now, false);

    public void Stop()
    {
        rendererController.Stop();
        isStopped = true;
    }
}
