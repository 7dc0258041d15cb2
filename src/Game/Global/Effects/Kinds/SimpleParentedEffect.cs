
namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>An effect attached to an object from its first use on.</summary>
public sealed class SimpleParentedEffect(VFXSettings settings) : BaseVFX(settings)
{
    protected override VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var parented = WrongVFXParametersException.Expect<ParentedVFXParameters>(parameters, this);
        var instance = base.CreateVFXInstance(parameters);
        Attach(instance, parented.Parent, parented.Offset);
        return instance;
    }
}
