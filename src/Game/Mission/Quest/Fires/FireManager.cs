/*
 * Keeps the fires by runtime id and passes hits on to them. Add gives a fire its id and Remove
 * looks it up by the same one, so the id must not change in between. A fire that is out stays
 * registered until Remove.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Quest.Fires;

/// <summary>Applies water to the burning fires.</summary>
[Singleton]
public sealed class FireManager : Component, IHitReceiverManager, IScriptTargets
{
    private readonly Dictionary<int, FireHittable> fires = [];

    [Inject] private IRuntimeGeneratorID generatorID = null!;

    public void Add(FireHittable fire) => fires.Add(fire.ID = generatorID.GetUniqueID(), fire);

    public void Remove(FireHittable fire) => fires.Remove(fire.ID);

    public void Hit(HitParams hitParams)
    {
        // Damage other than water, and owners that are no fire, are ignored here; a fire already
        // out ignores the hit itself.
        if (hitParams.DamageType == DamageType.Water && fires.TryGetValue(hitParams.OwnerId, out var fire)) fire.HitByWater();
    }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    public bool IsContainsParentId(int id) => fires.ContainsKey(id);

    /// <summary>Resolves "fire", the middle of one that burns.</summary>
    public Vector3? Find(string name) => name == "fire" && fires.Count > 0 ? fires.Values.First().Middle : null;

    /// <summary>
    /// Throws for an unknown id, so ask IsContainsParentId first.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => fires[id].GetInstancePosition();

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(fires, center, radius, withIDs);
}
