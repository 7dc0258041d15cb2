/*
 * Shows an effect at the world position that its parameters work out for an interface element.
 * CreateVFXInstance hangs a new instance under the element's object; PlayEffect takes an instance,
 * places it and starts it.
 */
namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>An effect in front of the interface's camera, attached to an element.</summary>
public sealed class BaseUIVFX(VFXSettings settings) : BaseVFX(settings)
{
    public override void PlayEffect(VFXParameters parameters)
    {
        var target = WrongVFXParametersException.Expect<BaseUIVFXParameters>(parameters, this);
        var instance = Take(target);
        // Set on each play, because ViewPosition may have changed since the instance was created.
        instance.RendererController.Transform.Position = target.WorldPosition;
        Start(instance, parameters, emits: false);
    }

    protected override VFXInstanceInfo CreateVFXInstance(VFXParameters parameters)
    {
        var target = WrongVFXParametersException.Expect<BaseUIVFXParameters>(parameters, this);
        var instance = base.CreateVFXInstance(parameters);
        instance.RendererController.Object.SetParent(target.TargetRect.Object);
        // Comes after the parenting, so that this world position is the one that stands.
        instance.RendererController.Transform.Position = target.WorldPosition;
        return instance;
    }
}
