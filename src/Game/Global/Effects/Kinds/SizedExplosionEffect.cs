/*
 * Emits or plays an explosion at its position. Show only places the instance; the radius travels
 * on in the parameters, and the controller scales by it.
 */
namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>An effect with the size of its explosion.</summary>
public sealed class SizedExplosionEffect(VFXSettings settings) : BaseVFX(settings)
{
    public override void EmitEffect(VFXParameters parameters) => Show(parameters, emits: true);

    public override void PlayEffect(VFXParameters parameters) => Show(parameters, emits: false);

    private void Show(VFXParameters parameters, bool emits)
    {
        var explosion = WrongVFXParametersException.Expect<SizedExplosionParameters>(parameters, this);
        var instance = Take(explosion);
        // Precedes Start, so that nothing appears at an earlier explosion's place.
        instance.RendererController.Transform.Position = explosion.Position;
        Start(instance, parameters, emits);
    }
}
