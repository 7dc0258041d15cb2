/*
 * Makes the physics ignore contacts between one collider and a group of others, and keeps an entry
 * per request so that the same pairs can be restored. An entry ends through Remove or, once over a
 * second old, through UpdateTimeOuts.
 */
using Halyard.Engine.Physics;
using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Common;

/// <summary>Temporarily disables collisions of a body with things that it throws or climbs out of.</summary>
public sealed class IgnoreCollisionCollection(Clock clock, PhysicsSpace physics)
{
    private const double IgnoreCollisionMaxTime = 1;

    private readonly List<IgnoreCollisionToggler> ignoreCollisions = [];

    private readonly record struct IgnoreCollisionToggler(Collider ColliderToIgnore, Collider[] CollidersToIgnore, double TimeOfInitialization);

    /// <summary>
    /// The array is kept, not copied: its contents must stay the same until the entry ends, or
    /// other pairs are restored.
    /// </summary>
    public void Add(Collider colliderToIgnore, Collider[] collidersToIgnore)
    {
        var toggler = new IgnoreCollisionToggler(colliderToIgnore, collidersToIgnore, clock.Now);
        ignoreCollisions.Add(toggler);
        SetCollidersIgnore(toggler, true);
    }

    public void Remove(Collider colliderToIgnore)
    {
        // Backwards, as RemoveAt shifts later entries down; one collider may have several.
        for (int i = ignoreCollisions.Count - 1; i >= 0; i--)
            if (ignoreCollisions[i].ColliderToIgnore == colliderToIgnore) RemoveAt(i);
    }

    /// <summary>Called once a frame.</summary>
    public void UpdateTimeOuts()
    {
        // An entry added at 5.0 survives an update at 6.0 and goes at the next later one.
        for (int i = ignoreCollisions.Count - 1; i >= 0; i--)
            if (clock.Now - ignoreCollisions[i].TimeOfInitialization > IgnoreCollisionMaxTime) RemoveAt(i);
    }

    private void RemoveAt(int index)
    {
        SetCollidersIgnore(ignoreCollisions[index], false);
        ignoreCollisions.RemoveAt(index);
    }

    private void SetCollidersIgnore(in IgnoreCollisionToggler toggler, bool value)
    {
        foreach (var collider in toggler.CollidersToIgnore) physics.Ignore(toggler.ColliderToIgnore, collider, value);
    }
}
