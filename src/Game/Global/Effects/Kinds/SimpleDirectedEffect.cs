using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>An effect at a world position that faces a direction.</summary>
public sealed class SimpleDirectedEffect(VFXSettings settings) : BaseVFX(settings)
{
    /// <summary>Added to the direction, so that a zero vector gives a valid one.</summary>
    private static readonly Vector3 Nudge = new(0.00001f);

    public override void EmitEffect(VFXParameters parameters) => Show(parameters, emits: true);

    public override void PlayEffect(VFXParameters parameters) => Show(parameters, emits: false);

    private void Show(VFXParameters parameters, bool emits)
    {
        var point = WrongVFXParametersException.Expect<SimpleDirectedVFXParameters>(parameters, this);
        var instance = Take(point);
        instance.RendererController.Transform.Place(point.Position, Rotations.Look(point.Direction + Nudge, Vector3.UnitY));
        Start(instance, parameters, emits);
    }
}
