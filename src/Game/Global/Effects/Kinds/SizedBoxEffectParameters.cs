/*
 * Adds a box's centre and size to the parameters of an attached effect.
 */
using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects.Kinds;

public sealed class SizedBoxEffectParameters : ParentedVFXParameters
{
    public Vector3 Dimensions { get; private set; }

    /// <summary>Centre of the box in the parent's local space.</summary>
    public Vector3 PosOffset { get; private set; }

    public void Set(string type, Transform parent, Vector3 positionOffset, Vector3 dimensions)
    {
        // Passes on the name and the parent, to which SizedBoxEffect attaches the instance.
        Set(type, parent);
        (PosOffset, Dimensions) = (positionOffset, dimensions);
    }
}
