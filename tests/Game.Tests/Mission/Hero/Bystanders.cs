/*
 * Stands in for the managers of pedestrians, melee targets and melee hits, so that a test can
 * place people and learn who was struck. Put creates a kinematic person and appends his transform
 * to one list, and a person's number is his index there plus a fixed base. Lookups subtract that
 * base again, and HitMelee does the same before it notes a blow. The rest of the interfaces is
 * answered with nothing, a fixed value or an exception.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>People who stand where they are put, and count the blows that they take.</summary>
internal sealed class Bystanders : Component, IPedestrianManager, IMeleeTargetManager, IMeleeHitReceiverManager
{
    /// <summary>
    /// Numbers follow on from here without gaps, since people are only appended: number minus this
    /// base is the index in the list.
    /// </summary>
    private const int FirstId = 9000;

    private readonly List<Transform> people = [];

    /// <summary>Who was hurt, by his number from 0 on.</summary>
    public List<int> Struck { get; } = [];

    public Transform Put(Yard yard, Vector3 feet)
    {
        using var _ = yard.World.Enter();
        var person = yard.World.Scenes.Active.AddObject("Bystander");
        person.Layer = yard.World.Layers[MissionLayers.People];
        person.Transform.Position = feet;
        person.Add(new Body { IsKinematic = true });
        person.Add(new CapsuleCollider { Centre = Vector3.UnitY, Radius = 0.3f, Height = 2 });
        // The count is read before he joins the list, so number and index agree: the first gets
        // 9000, the second 9001.
        person.Add(new Person(FirstId + people.Count));
        people.Add(person.Transform);
        return person.Transform;
    }

    public bool IsContainsParentId(int id) => id >= FirstId && id < FirstId + people.Count;

    public bool IsContainsChildId(int id) => false;

    /// <summary>
    /// The assignment yields null, so the comparison is false: one expression both sets the out
    /// parameter and reports no children.
    /// </summary>
    public bool GetChildrenIds(int id, out IReadOnlyList<int>? ids) => (ids = null) != null;

    /// <summary>
    /// Replaces what the caller's list held. Distance is taken from the feet, and whoever stands
    /// exactly on the radius counts.
    /// </summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        withIDs.AddRange(Enumerable.Range(FirstId, people.Count).Where(id => Vector3.Distance(GetInstancePosition(id), center) <= radius));
    }

    /// <summary>
    /// Throws for a number outside the list, so ask IsContainsParentId first when a number may be
    /// foreign.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => people[id - FirstId].Position;

    public void GetTargetsInRange(Vector3 position, float distance, List<int> result, bool isIgnoreRagdoll)
        => GetIDsInSphereNonAlloc(position, distance, result);

    public Vector3? GetTargetPosition(int id) => GetInstancePosition(id);

    public float GetTargetGirth(int id) => 0;

    public float GetDistanceToTarget(int targetId, Vector3 position) => Vector3.Distance(GetInstancePosition(targetId), position);

    public void FillNPCTargetsList(List<NPCTarget> targets) { }

    /// <summary>
    /// The test sets this, and PassesBy gives it back for whatever fraction asks.
    /// </summary>
    public bool KeepsOut { get; set; }

    public bool PassesBy(FractionType fraction) => KeepsOut;

    public void RelieveGuards(FractionType fraction, Vector3 centre, float radius) { }

    public void RecallGuards() { }

    public LayerMask GroundLayerMask => default;
    public LayerMask ObstacleLayerMask => default;

    public int SpawnGuardNPCOnPoint(string npcName, Vector3 position, Quaternion rotation) => throw new NotSupportedException();

    public NPCStatus? RemovePedestrianControl(int id, out SceneObject? npcModel) => throw new NotSupportedException();

    public Transform? GetTargetTransform(int id) => people[id - FirstId];

    public void AddLogicForDelete(int id, Predicate<IInstancedID> isToLeave) { }

    public void RemoveLogicForDelete(int id) { }

    public void MakeWay(Vector3 way) { }

    public void ClearSpot(Vector3 spot) { }

    public void PoseFor(Vector3? newLens) { }

    public void StandStill() { }

    public bool CanTakeOver(Vector3 position) => false;

    public void AddPedestrianControl(NPCStatus status, SceneObject model) => throw new NotSupportedException();

    /// <summary>
    /// A blow without damage leaves no trace. One with damage adds the index, so 9002 is noted as
    /// 2, and again for each further blow.
    /// </summary>
    public void HitMelee(HitParams hitParams)
    {
        if (hitParams.Damage > 0) Struck.Add(hitParams.OwnerId - FirstId);
    }

    private sealed class Person(int id) : Component, IWithID
    {
        public int ID => id;
    }
}
