/*
 * Emits a tracer: Take gives an instance, which is placed at the shot's position, turned along its
 * direction and then started.
 */
using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Effects.Kinds;

public sealed class ShotTracerVFX(VFXSettings settings) : BaseVFX(settings)
{
    public override void EmitEffect(VFXParameters parameters)
    {
        var shot = WrongVFXParametersException.Expect<ShotTracerVFXParameters>(parameters, this);
        var instance = Take(shot);
        // Precedes Start, so the tracer does not begin at an earlier shot's place.
        instance.RendererController.Transform.Place(shot.Position, Rotations.Look(shot.Direction, Vector3.UnitY));
        Start(instance, parameters, emits: true);
    }
}
