using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Balloons;

/// <summary>
/// A manager whose objects can hang on balloons. It keeps an <see cref="AerostatController"/> for each that does and updates it; the balloon service
/// reaches the object only through its owner.
/// </summary>
public interface IAerostatMover
{
    AerostatController? FindAerostat(int id);

    /// <summary>Removes the controller and returns the balloon with <see cref="IAerostatManager.RemoveBalloon"/>.</summary>
    void BlowBalloon(int id);

    /// <summary>Height to which a balloon lifts the target, one of the <see cref="AerostatHeights"/>.</summary>
    float GetBalloonHeight();

    void MoveAerostatToPoint(int id, Vector3 point) => FindAerostat(id)?.MoveToPoint(point);

    void StopFollow(int id) => FindAerostat(id)?.StopFollow();

    /// <param name="attachedTransform">None where nothing of that id hangs on a balloon.</param>
    void GetAttachPoint(int id, out Transform? attachedTransform, out Vector3 localPoint)
    {
        (attachedTransform, localPoint) = (null, Vector3.Zero);
        FindAerostat(id)?.GetAttachPoint(out attachedTransform, out localPoint);
    }
}
