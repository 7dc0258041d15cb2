using System.Numerics;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>Spray and wake of a boat.</summary>
public sealed class BoatEffectsParentedVFXParameters : ParentedVFXParameters
{
    public Vector3 ParentVelocity { get; private set; }

    public void Set(Vector3 parentVelocity) => ParentVelocity = parentVelocity;
}
