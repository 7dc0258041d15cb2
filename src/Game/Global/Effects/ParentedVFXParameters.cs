using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects;

/// <summary>Parameters of an effect that is attached to an object; each object has an instance of its own.</summary>
public class ParentedVFXParameters : VFXParameters
{
    public ParentedVFXParameters() { }

    public ParentedVFXParameters(string type, Transform parent, Vector3 offset = default) => Set(type, parent, offset);

    public Transform? Parent { get; private set; }

    /// <summary>Offset in the parent's local space, in metres.</summary>
    public Vector3 Offset { get; private set; }

    /// <summary>Playback position in seconds, written by some effects, so that another one can continue in sync.</summary>
    public float TimeShift { get; set; }

    public void Set(string type, Transform? parent, Vector3 offset = default)
    {
        if (parent == null) return;
        Set(type, parent.Object.Id);
        (Parent, Offset) = (parent, offset);
    }
}
