using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

/// <summary>Lifting balloons.</summary>
public interface IAerostatManager : IBean
{
    /// <summary>Ties a balloon to a body; none where there is no balloon to be had.</summary>
    /// <param name="height">In the world, to which it rises.</param>
    IAerostatController? RegisterAerostat(int id, IAerostatMover mover, Body body, Vector3 localPoint, float height);

    /// <summary>The balloon flies away.</summary>
    void RemoveBallon(int id);
}

/// <summary>A balloon and what hangs on it.</summary>
public interface IAerostatController
{
    /// <summary>Lifts, once a physics step.</summary>
    void ProceedFixedUpdate();

    /// <summary>How hard it lifts and how hard it follows a tow; both are 1 at first.</summary>
    void SetMultipliers(float acceleration, float followAcceleration);

    /// <summary>Bodies that are dragged along, such as the other limbs of a person.</summary>
    void SetAdditionalFollowObjects(Body[] bodies);

    void MoveToPoint(Vector3 point);

    void StopFollow();

    void GetAttachPoint(out Transform? attachedTransform, out Vector3 localPoint);
}

/// <summary>Holds things that hang on balloons. The balloons reach them only through it.</summary>
public interface IAerostatMover
{
    /// <summary>The balloon has burst.</summary>
    void BlowBallon(int attachedObjectId);

    void MoveAerostatToPoint(int attachedObjectId, Vector3 point) { }

    void StopFollow(int attachedObjectId) { }

    void GetAttachPoint(int attachedObjectId, out Transform? attachedTransform, out Vector3 localPoint)
        => (attachedTransform, localPoint) = (null, default);

    float GetBallonHeight() => AerostatHeights.CarHeight;
}

/// <summary>Metres by which a balloon lifts each kind of thing.</summary>
public static class AerostatHeights
{
    public const float CarHeight = 10, PDOHeight = 7, NPCHeight = 7;
}
