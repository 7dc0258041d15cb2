using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Controls particles that move along with a vehicle and are blown back by its speed.</summary>
public sealed class SimulateGlobalSpacePSController : SimplePSController
{
    private ParentedVFXParameters? parentedVfxParameters;
    private Vector3 lastPosition;

    /// <summary>Force by the distance moved in a physics step.</summary>
    public Curve ForcePerSpeed { get; init; } = Curve.Lines((-1, -40), (1, 40));

    public override void Play(VFXParameters parameters)
    {
        Remember(parameters);
        base.Play(parameters);
    }

    public override void Play(VFXParameters parameters, float timeShift)
    {
        Remember(parameters);
        base.Play(parameters, timeShift);
    }

    public override void FixedUpdateProcess()
    {
        if (!ParticleSystem.IsPlaying) return;
        var moved = Transform.DirectionToLocal(lastPosition - Transform.Position);
        lastPosition = Transform.Position;
        var force = new Vector3(ForcePerSpeed[moved.X], ForcePerSpeed[moved.Y], ForcePerSpeed[moved.Z]);
        // What is left behind in the world needs no wind.
        foreach (var emitter in ParticleSystem.Emitters)
            if (emitter.IsLocal) emitter.Force = force;
        parentedVfxParameters?.TimeShift = ParticleSystem.PlayTime;
    }

    private void Remember(VFXParameters parameters)
    {
        lastPosition = Transform.Position;
        parentedVfxParameters = parameters as ParentedVFXParameters;
    }
}
