namespace Halyard.Game.Global.Effects;

/// <summary>A copy of an effect that is in use.</summary>
public sealed class VFXInstanceInfo(int instanceKey, BaseVFXRendererController rendererController)
{
    public int InstanceKey => instanceKey;
    public BaseVFXRendererController RendererController => rendererController;

    /// <summary>Game time when it was last shown; -1 before.</summary>
    public double StartTime { get; set; } = -1;
}
