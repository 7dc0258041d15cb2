using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects;

/// <summary>An effect that goes along with something; each thing has its own copy.</summary>
public class ParentedVFXParameters : VFXParameters
{
    public ParentedVFXParameters() { }

    public ParentedVFXParameters(string type, Transform parent, Vector3 offset = default) => Set(type, parent, offset);

    public Transform? Parent { get; private set; }

    /// <summary>Metres, as the parent stands.</summary>
    public Vector3 Offset { get; private set; }

    /// <summary>Seconds into its round, told by some effects, so that another one can go on in step.</summary>
    public float TimeShift { get; set; }

    public void Set(string type, Transform? parent, Vector3 offset = default)
    {
        if (parent == null) return;
        Set(type, parent.Object.Id);
        (Parent, Offset) = (parent, offset);
    }
}
