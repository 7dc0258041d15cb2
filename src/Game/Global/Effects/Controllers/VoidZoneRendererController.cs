/*
 * Shapes a particle system to a hazard zone, then emits or plays it. Fit chooses a box or a cone
 * by the zone's placement type and sets it anew on each call, so no earlier zone's size remains.
 */
using System.Numerics;
using Halyard.Engine.Particles;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

public sealed class VoidZoneRendererController : BaseVFXRendererController
{
    public required ParticleSystem ParticleSystem { get; init; }

    public override void Emit(VFXParameters parameters)
    {
        Fit(parameters);
        ParticleSystem.Emit();
    }

    public override void Play(VFXParameters parameters)
    {
        Fit(parameters);
        ParticleSystem.Play();
    }

    public override void Stop() => ParticleSystem.Stop();

    /// <summary>Fits the emitters to the zone. A box is covered on its floor. Emitters that point up see its depth as their height.</summary>
    private void Fit(VFXParameters parameters)
    {
        var zone = WrongVFXParametersException.Expect<VoidZoneEffectParameters>(parameters, this);
        bool isBox = zone.PlacementType == VoidZonePlacementType.Box;
        // The zone's position is the box's centre, so half the height comes off: a centre at Y 5
        // and a height of 4 give a floor at 3. The other branch clears the turn that an earlier
        // box may have left.
        if (isBox) Transform.Place(zone.Position - Vector3.UnitY * (zone.Size.Y / 2), zone.Rotation);
        else Transform.Rotation = Quaternion.Identity;
        // Ahead is carried over from the old shape, because the new shape replaces it whole.
        foreach (var emitter in ParticleSystem.Emitters)
            emitter.Shape = isBox
                ? new(ShapeKind.Box, Size: new(zone.Size.X, zone.Size.Z, 0), Ahead: emitter.Shape.Ahead)
                : new(ShapeKind.Cone, zone.Radius, Ahead: emitter.Shape.Ahead);
    }
}
