using Halyard.Engine.Particles;

namespace Halyard.Game.Global.Effects;

/// <summary>A copy of an effect that is in use.</summary>
public sealed class VFXInstanceInfo(int instanceKey, BaseVFXRendererController rendererController)
{
    private bool isStopped;

    public int InstanceKey => instanceKey;
    public BaseVFXRendererController RendererController => rendererController;

    /// <summary>Game time when it was last shown; -1 before.</summary>
    public double StartTime { get; private set; } = -1;

    /// <summary>Nothing of it is to be seen any more. One without particles is seen until it is stopped.</summary>
    public bool IsIdle => rendererController.Object.Find<ParticleSystem>() is { } particles ? !particles.IsShowing : isStopped;

    public void NoteStart() => (StartTime, isStopped) = (rendererController.Clock.Now, false);

    public void Stop()
    {
        rendererController.Stop();
        isStopped = true;
    }
}
