using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>
/// A street scene: a small event that a location shows at one place while the hero is near. Its object is inactive until <see cref="Activate"/>, so
/// its callbacks run only while it plays. The <see cref="PseudoActivityManager"/> injects it.
/// </summary>
public abstract class PseudoActivity : Component, ISubBean
{
    private double lastInRange = double.NegativeInfinity, inRangeSince;

    public PseudoActivityGroup Group { get; init; }

    /// <summary>Seconds since the hero came near, by himself or by a leap to another place.</summary>
    protected double SecondsInRange => Clock.Now - inRangeSince;

    /// <summary>Called every tenth of a second while the hero is near, whether its group is enabled or not.</summary>
    public void NoteInRange()
    {
        if (Clock.Now - lastInRange > 1) inRangeSince = Clock.Now;
        lastInRange = Clock.Now;
    }

    /// <summary>Resets the scene so that its group may play.</summary>
    public virtual void Rearm() { }

    public abstract void Activate();

    /// <summary>Removes everything that it has spawned. May be called more than once.</summary>
    public abstract void Deactivate();

    /// <summary>Whether to start it. Called repeatedly while its group is enabled and the budget has room for it.</summary>
    public virtual bool NeedToActivate() => true;

    /// <summary>Whether it has played to its end. Most scenes never do.</summary>
    public virtual bool IsDeactivated() => false;

    /// <summary>Its cost in the budget of the quality preset.</summary>
    public abstract float GetQualityConfigWeight();

    /// <summary>Whether it owns an entity at this moment.</summary>
    public abstract bool IsContainsParentId(int id);

    public virtual void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) { }

    public virtual void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters) { }

    public virtual Transform? GetTargetTransform(int id) => null;

    public virtual int GetNpcCount() => 0;

    public virtual Vector3 GetPointVelocity(int id, Vector3 point) => Vector3.Zero;

    public virtual bool IsHitTargetLivelyAndNotDead(int id) => false;

    /// <summary>
    /// Called when something disturbs one of its entities. A scene that ends by it hands its people over, who then get the call; only for what stays
    /// <see cref="Hit"/> is called.
    /// </summary>
    public virtual void Disturb(int id) { }

    /// <summary>Handles a shot, a blow, a kick or an explosion on something that it still owns.</summary>
    public virtual void Hit(HitParams hit) { }

    public virtual void CollisionEnter(int ownerID, int otherID, in Contact collision) { }

    public virtual void IDInBattlefield(int objID, int bfID) { }

    /// <summary>Removes one of its own objects from an area that has to be clear.</summary>
    public virtual void ClearAreaFromObject(int id) { }
}
