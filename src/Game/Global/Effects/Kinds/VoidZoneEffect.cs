/*
 * Emits or plays an effect on a zone: Show takes an instance, places it and starts it.
 */
namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>An effect that covers a hazard zone.</summary>
public sealed class VoidZoneEffect(VFXSettings settings) : BaseVFX(settings)
{
    public override void EmitEffect(VFXParameters parameters) => Show(parameters, emits: true);

    public override void PlayEffect(VFXParameters parameters) => Show(parameters, emits: false);

    private void Show(VFXParameters parameters, bool emits)
    {
        var zone = WrongVFXParametersException.Expect<VoidZoneEffectParameters>(parameters, this);
        var instance = Take(zone);
        // Must precede Start: for a box this is the centre, and VoidZoneRendererController then
        // moves the instance to the floor.
        instance.RendererController.Transform.Position = zone.Position;
        Start(instance, parameters, emits);
    }
}
