/*
 * Checks that the parameters describe a bolt before the base class emits them as usual.
 */
namespace Halyard.Game.Global.Effects.Kinds;

public sealed class LightningEffect(VFXSettings settings) : BaseVFX(settings)
{
    public override void EmitEffect(VFXParameters parameters)
        => base.EmitEffect(WrongVFXParametersException.Expect<SimpleLightningVFXParameters>(parameters, this));
}
