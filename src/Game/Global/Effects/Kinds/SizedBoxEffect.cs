/*
 * Attaches each new instance to the parent in its parameters; the box's size is left to the
 * controller.
 */
namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>An effect that fills a box around an object.</summary>
public sealed class SizedBoxEffect(VFXSettings settings) : BaseVFX(settings)
{
    protected override VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var box = WrongVFXParametersException.Expect<SizedBoxEffectParameters>(parameters, this);
        var instance = base.CreateVFXInstance(parameters);
        // Done at creation only, not on each use.
        Attach(instance, box.Parent, box.PosOffset);
        return instance;
    }
}
