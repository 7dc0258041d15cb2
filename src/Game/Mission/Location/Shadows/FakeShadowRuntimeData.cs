using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Location.Shadows;

/// <summary>Where the owner of a shadow is in this frame.</summary>
/// <param name="Target">The owner, on whose own saddle or deck no shadow lies.</param>
public readonly record struct FakeShadowRuntimeData(Vector3 TargetPos, Quaternion TargetRot, Vector3 TargetForward, SceneObject? Target = null)
{
    /// <summary>Makes the data from the place that is shown, or the shadow of a moving body would tremble below it.</summary>
    public FakeShadowRuntimeData(Transform target) : this(target.ShownPosition, target.Rotation, target.Forward, target.Object) { }
}
