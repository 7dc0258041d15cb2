using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>Stands at a place of the world and looks one way.</summary>
public sealed class SimpleDirectedEffect(VFXSettings settings) : BaseVFX(settings)
{
    /// <summary>So that even no direction at all gives one.</summary>
    private static readonly Vector3 nudge = new(0.00001f);

    public override void EmitEffect(VFXParameters parameters) => Show(parameters, emits: true);

    public override void PlayEffect(VFXParameters parameters) => Show(parameters, emits: false);

    private void Show(VFXParameters parameters, bool emits)
    {
        var point = WrongVFXParametersException.Expect<SimpleDirectedVFXParameters>(parameters, this);
        var instance = Take(point);
        instance.RendererController.Transform.Place(point.Position, Rotations.Look(point.Direction + nudge, Vector3.UnitY));
        Start(instance, parameters, emits);
    }
}
