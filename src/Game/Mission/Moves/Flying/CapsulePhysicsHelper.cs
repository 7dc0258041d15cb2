using Halyard.Engine.Time;
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Mission.Moves.Flying;

/// <summary>Keeps a fast capsule from tunnelling through thin walls, and tests whether the space round it is free.</summary>
/// <param name="checkDelay">Seconds before a blocked space is looked at again.</param>
/// <param name="capsuleScale">How much larger than the capsule the free space must be.</param>
public sealed class CapsulePhysicsHelper(LayerMask checkedLayerMask, float checkDelay, float capsuleScale)
{
    private const int MostWalls = 3;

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
    /// Once a physics step, after the game has moved the body. A body that has crossed something is put back, and slides along it. In a
    /// corner that leads through the next wall, and so on; where there is no way along three of them, it stops.
    /// </summary>
    public bool CheckAndFixPenetration()
    {
        if (body == null) return false;
        int crossed = 0;
        while (HasCrossed(out var hit))
        {
            if (crossed++ == MostWalls)
            {
                body.Velocity = Vector3.Zero;
                PutBack(Vector3.Zero);
                break;
            }
            var slide = body.GetSlidingVelocity(hit, clampByOldVelocity: true);
            body.Velocity = slide + hit.Normal;
            PutBack(slide * Clock.Step);
        }
        SavePosition();
        return crossed > 0;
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

    /// <summary>The pose moves the capsule on the body, so it is the capsule that comes back to its place.</summary>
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
