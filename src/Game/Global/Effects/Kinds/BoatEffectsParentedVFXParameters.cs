using System.Numerics;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>Parameters of a boat's spray and wake.</summary>
public sealed class BoatEffectsParentedVFXParameters : ParentedVFXParameters
{
    public Vector3 ParentVelocity { get; private set; }

    public void Set(Vector3 parentVelocity) => ParentVelocity = parentVelocity;
}
