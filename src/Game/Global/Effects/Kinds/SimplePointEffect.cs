/*
 * Emits or plays an effect at a point in the world. Both ways run through Show and differ only in
 * the flag that reaches Start.
 */
namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>An effect at a world position.</summary>
public sealed class SimplePointEffect(VFXSettings settings) : BaseVFX(settings)
{
    public override void EmitEffect(VFXParameters parameters) => Show(parameters, emits: true);

    public override void PlayEffect(VFXParameters parameters) => Show(parameters, emits: false);

    private void Show(VFXParameters parameters, bool emits)
    {
        var point = WrongVFXParametersException.Expect<SimplePointVFXParameters>(parameters, this);
        var instance = Take(point);
        // Only the position is set; the rotation stays as the instance has it.
        instance.RendererController.Transform.Position = point.Position;
        Start(instance, parameters, emits);
    }
}
