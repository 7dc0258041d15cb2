using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Mission.Moves.Flying;

/// <summary>Lets a fast capsule slide along thin walls that it runs into, and tests whether the space round it is free.</summary>
/// <param name="checkDelay">Seconds before a blocked space is looked at again.</param>
/// <param name="capsuleScale">How much larger than the capsule the free space must be.</param>
public sealed class CapsulePhysicsHelper(LayerMask checkedLayerMask, float checkDelay, float capsuleScale)
{
    private Body? body;
    private CapsuleCollider capsule = null!;
    private double checkNextTime;
    private (Vector3 Position, Quaternion Rotation, Vector3 Point0, Vector3 Point1, Vector3 Center) old;

    /// <summary>Result of the last <see cref="CheckClear"/>.</summary>
    public bool IsClear { get; private set; }

    private QueryFilter Others => new(checkedLayerMask, Except: body!.Object);

    public void Init(Body rigidbody, CapsuleCollider hipsCollider)
    {
        (body, capsule, checkNextTime, IsClear) = (rigidbody, hipsCollider, rigidbody.Clock.Now, false);
        SavePosition();
    }

    public void Deinit() => (body, IsClear) = (null, false);

    /// <summary>
    /// Once a physics step, after the game has moved the body. If the middle or an end of the capsule has crossed something, the body is put back and
    /// slides along it.
    /// </summary>
    public bool CheckAndFixPenetration()
    {
        if (body == null) return false;
        bool hasCrossed = HasCrossed(out var hit);
        if (hasCrossed)
        {
            var slide = body.GetSlidingVelocity(hit, clampByOldVelocity: true);
            body.Velocity = slide + hit.Normal;
            PutBack(slide * Clock.Step);
        }
        SavePosition();
        return hasCrossed;
    }

    public void CheckClear()
    {
        if (body == null || body.Clock.Now < checkNextTime) return;
        var (point0, point1, _, radius) = capsule.ToWorldSpaceCapsule(capsuleScale);
        IsClear = !body.World.Physics.Touches(Probe.Capsule(point0, point1, radius), Others);
        if (!IsClear) checkNextTime = body.Clock.Now + checkDelay;
    }

    private bool HasCrossed(out Hit hit)
    {
        var (point0, point1, center, _) = capsule.ToWorldSpaceCapsule();
        return Cast(old.Point0, point0, out hit) || Cast(old.Center, center, out hit) || Cast(old.Point1, point1, out hit);
    }

    /// <summary>
    /// Moves the body so that its capsule is where it was in the last step, plus an offset. The pose moves the capsule on the body, so the body's own
    /// old position would not do.
    /// </summary>
    private void PutBack(Vector3 offset)
    {
        body!.Transform.Place(old.Position, old.Rotation);
        body.Transform.Position += old.Center + offset - capsule.ToWorldSpaceCapsule().Center;
    }

    private bool Cast(Vector3 from, Vector3 to, out Hit hit)
    {
        hit = from == to ? default : body!.World.Physics.Ray(from, to - from, Vector3.Distance(from, to), Others);
        return hit.Found;
    }

    private void SavePosition()
    {
        var (point0, point1, center, _) = capsule.ToWorldSpaceCapsule();
        old = (body!.Transform.Position, body.Transform.Rotation, point0, point1, center);
    }
}
