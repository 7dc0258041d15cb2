using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Ability;

/// <summary>Finds the nearest thing with an id within reach of the hero's foot or hand.</summary>
internal sealed class ReachSearch(float radius, float length, LayerMask layers)
{
    /// <summary>Distance in metres within which he turns to what lies under the crosshair.</summary>
    private const float FocusDistance = 10;

    private readonly Hit[] hits = new Hit[10];

    /// <summary>The horizontal direction from him to what the player looks at.</summary>
    public Vector3 AimOf(IPlayerPresenter hero, ICameraManager camera)
    {
        var focus = camera.GetCameraFocus(FocusDistance);
        return (focus.GotObject ? focus.RayHit.Point - LowEndOf(hero) : camera.GetGameCameraForward()).Flat().Unit();
    }

    /// <param name="hero">His own colliders are left out.</param>
    /// <param name="direction">Level.</param>
    /// <param name="accepts">By id.</param>
    /// <param name="found">Where it was met.</param>
    /// <returns>Its id, or -1.</returns>
    public int Find(IPlayerPresenter hero, Vector3 direction, Predicate<int>? accepts, out Hit found)
    {
        var low = LowEndOf(hero);
        hero.GetBodyPartPosRot(HumanBone.Head, out var head, out _);
        var place = hero.GetTransform().Object;
        int count = place.World.Physics.SweepAll(Probe.Capsule(low, head, radius), direction, length, new(layers, Except: place), hits);
        int nearest = RuntimeIDUtils.UndefinedID;
        found = default;
        foreach (var hit in hits.AsSpan(0, count))
        {
            if (nearest != RuntimeIDUtils.UndefinedID && Vector3.DistanceSquared(hit.Point, low) >= Vector3.DistanceSquared(found.Point, low)) continue;
            int id = RuntimeIDUtils.OwnerOf(hit.Collider);
            if (id != RuntimeIDUtils.UndefinedID && accepts?.Invoke(id) != false) (nearest, found) = (id, hit);
        }
        return nearest;
    }

    private Vector3 LowEndOf(IPlayerPresenter hero) => hero.GetTransform().Position + Vector3.UnitY * radius;
}
