/*
 * Runs one stage of a task at a time: SpawnTaskContainer clears the stage before, spawns its
 * prefabs and items and sets arrows. UpdateProcess then refreshes the position of each item,
 * replaces lost ones, tests the others against their targets and renews the marks. Each
 * SpawnContainer wraps an NPC, a vehicle or a prop, and outlives the objects that are spawned for
 * it in turn. A quest polls AllTargetsReached or CountReachedTargets to learn of progress.
 * RemoveObjects and ResetHelper end the stage.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>
/// Sets up the stages of a telekinesis task: objects to carry, push, pull or break, with arrows for the first seconds. It replaces what was lost.
/// </summary>
internal sealed class QuestSpawnHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    /// <summary>Distances in metres at which something counts as lost, and as pushed away.</summary>
    private const float FarDistanceForRespawn = 60, FarDistance = 30;

    /// <summary>Distance in metres at which something counts as pulled up: the Porter holds things seven to nine before the hero.</summary>
    private const float NearDistance = 10;

    private const float ViewPointersTimeInterval = 5;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private IVFXManager vfxManager = null!;

    private readonly List<SpawnContainer> items = [];
    private readonly List<SceneObject> prefabs = [];
    private readonly List<(SceneObject Arrow, Func<Vector3?> Target)> pointers = [];

    private GravigunTaskContainer? stage;
    private Standpoint[] bounds = [];
    private string targetAchieveEffect = "", targetAchieveSound = "";
    private double pointersUntil;
    private int achievedSoundId = -1;

    /// <summary>Told of each target that is reached.</summary>
    public void SetTargetReachedEffect(string effect, string sound) => (targetAchieveEffect, targetAchieveSound) = (effect, sound);

    /// <summary>Takes the place of the stage before.</summary>
    public void SpawnTaskContainer(GravigunTaskContainer container)
    {
        // Has to come before the new stage is stored, since it empties the lists and sets the
        // stage to null.
        RemoveObjects();
        (stage, bounds) = (container, [.. container.Bounds.Select(box => Helpers.Locate(box.At))]);
        foreach (var (prefab, at) in container.Prefabs)
            prefabs.Add(Helpers.CustomPrefabHelper.SpawnCustomPrefab(prefab, isSolid: true, Helpers.Locate(at)));
        foreach (var item in container.Items)
        {
            var spawned = new SpawnContainer(this, item);
            items.Add(spawned);
            Spawn(spawned);
            // Comes after Spawn, because Top is null while the item is gone and the arrow would
            // then begin at its home.
            Point(spawned);
        }
        pointersUntil = World.Clock.Now + ViewPointersTimeInterval;
    }

    /// <summary>Whether all targets of the stage were reached; false without a stage.</summary>
    public bool AllTargetsReached() => stage != null && items.TrueForAll(item => item.IsReached);

    /// <summary>Counts the targets of the present stage that were reached.</summary>
    public int CountReachedTargets()
    {
        int count = 0;
        // Items that are no targets count as reached from the start, so IsTarget must be asked
        // too.
        foreach (var item in items) count += item is { IsTarget: true, IsReached: true } ? 1 : 0;
        return count;
    }

    public void RemoveObjects()
    {
        if (stage == null) return;
        foreach (var item in items) item.Remove();
        items.Clear();
        foreach (var prefab in prefabs) Helpers.CustomPrefabHelper.RemovePrefab(prefab);
        prefabs.Clear();
        DestroyPointers();
        // With the lists empty, TrueForAll would answer true; the missing stage is what makes
        // AllTargetsReached answer false.
        stage = null;
    }

    public override void UpdateProcess()
    {
        foreach (var item in items)
        {
            // The position must be fresh before the tests for loss and target, which both read it.
            item.Update();
            // Loss goes first: an item that broke without being meant to is replaced and is tested
            // against its target from the next update on.
            if (IsLost(item)) Spawn(item);
            else if (!item.IsReached && item.CheckTarget(playerManager.GetPlayerPosition()))
            {
                // Settling can move the item to its resting place, so the effect that follows is
                // shown there.
                item.Settle();
                Celebrate(item.Position);
            }
        }
        Mark();
        if (pointers.Count == 0) return;
        // While an item is gone its target is null, and the arrow stays where it was.
        foreach (var (arrow, target) in pointers)
            if (target() is { } place) arrow.Transform.Position = place;
        if (World.Clock.Now > pointersUntil) DestroyPointers();
    }

    public override void ResetHelper() => RemoveObjects();

    /// <summary>
    /// Decides whether an item has to be spawned anew. A broken one is replaced unless breaking it
    /// was the task. One that still exists is replaced only if it asks for that, when it is over 60
    /// metres from home or inside one of the stage's boxes.
    /// </summary>
    private bool IsLost(SpawnContainer item)
    {
        // What is reached may break or stray without being replaced, and so may things that are no
        // targets. Those for grabbing are still replaced, so that he does not run out of them.
        if (item.IsReached && item.Item.TargetType != TargetType.ForGrab) return false;
        if (item.IsGone) return item.Item.TargetType != TargetType.ToBeDestroy;
        // The places in bounds were made from stage.Bounds in the same order, so one index fits
        // both.
        return item.Item.RespawnIfFarAwayFromSpawn && (Vector3.Distance(item.Position, item.Home.Position) > FarDistanceForRespawn
            || stage!.Bounds.Index().Any(box => box.Item.Contains(InBox(bounds[box.Index], item.Position))));
    }

    /// <summary>
    /// Serves for the first spawn and for replacements. The old object goes and the area is cleared
    /// before the new one comes.
    /// </summary>
    private void Spawn(SpawnContainer item)
    {
        item.Remove();
        Helpers.SpawnCleaner.Clear(item.Home.Position, item.Item.ClearAreaRadius);
        item.Spawn();
        Show(item.Item.EffectType, item.Home.Position);
    }

    private void Point(SpawnContainer item)
    {
        var kind = item.Item.TargetType;
        // The arrows ask the item for its place instead of a certain object, so they follow a
        // replacement too.
        if (kind == TargetType.ToBeDestroy) Add(QuestMarkers.DestroyArrow, () => item.Top);
        else if (kind is not (TargetType.None or TargetType.PushFarAwayFromPlayer)) Add(QuestMarkers.MoveArrow, () => item.Top);
        if (item.TargetPlace is { } place) Add(QuestMarkers.TargetArrow, () => place.Position);

        void Add(Template arrow, Func<Vector3?> target) => pointers.Add((poolManager.GetFromPool(arrow, target() ?? item.Home.Position), target));
    }

    /// <summary>Adds the marks at the edge of the screen: the arrows are soon gone, and nobody sees them behind his back.</summary>
    private void Mark()
    {
        foreach (var item in items)
            if (item is { IsTarget: true, IsReached: false, IsGone: false })
                targetMarkManager.SetTarget(item.MarkType, item.MarkId, item.Position, Vector3.UnitY);
        // Only the first item in order that is not reached gives the default point, so the hero is
        // led to one place at a time.
        if (items.Find(item => !item.IsReached)?.TargetPlace is { } place)
            targetMarkManager.UpdateSetDefaultTargetPoint(place.Position + Vector3.UnitY);
    }

    private void DestroyPointers()
    {
        foreach (var (arrow, _) in pointers) poolManager.ReturnToPool(arrow);
        pointers.Clear();
    }

    private void Celebrate(Vector3 place)
    {
        Show(targetAchieveEffect, place);
        // Stops the sound of the target before, so that two reached shortly after one another do
        // not overlap.
        soundManager.Stop(achievedSoundId);
        achievedSoundId = soundManager.Play(targetAchieveSound, playerManager.GetPlayerPosition(), 0);
    }

    private void Show(string effect, Vector3 place)
    {
        if (effect is "" or VisualEffectType.None) return;
        var parameters = new SimplePointVFXParameters(effect);
        parameters.Set(place);
        vfxManager.EmitEffect(parameters);
    }

    /// <summary>
    /// Turns a world position into one relative to the box, whose turn is undone after its position
    /// is subtracted. With an unturned box at (10, 0, 0), the place (12, 1, 0) becomes (2, 1, 0).
    /// </summary>
    private static Vector3 InBox(Standpoint box, Vector3 place) => Vector3.Transform(place - box.Position, Quaternion.Inverse(box.Rotation));

    /// <summary>An object of the stage, with what was spawned for it last.</summary>
    private sealed class SpawnContainer(QuestSpawnHelper owner, GravigunItem item)
    {
        /// <summary>
        /// Id of the NPC or vehicle; for a prop it stays -1 and the prop field is used instead.
        /// </summary>
        private int id = -1;
        private QuestPseudoDynamicObject? prop;
        /// <summary>
        /// Position relative to the target box at the last check, null until the first one after a
        /// spawn.
        /// </summary>
        private Vector3? lastInBox;

        public GravigunItem Item => item;

        public Standpoint Home { get; } = owner.Helpers.Locate(item.At);

        public Standpoint? TargetPlace { get; } = item.Target is { } target ? owner.Helpers.Locate(target.At) : null;

        /// <summary>
        /// Kept through replacements, so the mark remains the same one.
        /// </summary>
        public int MarkId { get; } = owner.generatorID.GetUniqueID();

        public string MarkType
            => item.TargetType is TargetType.ToBeDestroy or TargetType.PushFarAwayFromPlayer ? TargetMarkType.EnemyTarget : TargetMarkType.QuestItemTarget;

        public bool IsTarget => item.IsTarget;

        public bool IsReached { get; private set; } = !item.IsTarget;

        /// <summary>Last known position.</summary>
        public Vector3 Position { get; private set; }

        public Vector3? Top => IsGone ? null : Position + Vector3.UnitY;

        /// <summary>
        /// Looks at the NPC first, then the vehicle, then the prop. One that can't be found counts
        /// as gone, as a prop does before Spawn and after Remove.
        /// </summary>
        public bool IsGone => item.NpcName != null ? owner.Helpers.NpcHelper.Find(id) is not { IsWasKilled: false }
            : item.VehicleName != null ? owner.Helpers.VehicleHelper.GetQuestVehicleStatusById(id) is not { IsGone: false } : prop is not { IsShown: true };

        public void Spawn()
        {
            Position = Home.Position;
            if (item.NpcName is { } npc)
                id = owner.Helpers.NpcHelper.SpawnQuestNPC(npc, Home, item.BehaviourType, QuestNpcRelation.Enemy, item.FailQuestIfDestroy);
            else if (item.VehicleName is { } vehicle)
                id = owner.Helpers.VehicleHelper.SpawnQuestCarAtPosition(
                    new(vehicle, Home, VehicleGroup.None) { FailQuestIfDestroyed = item.FailQuestIfDestroy, OwnPaint = true, Health = item.Health }).Id;
            else
            {
                // An item without an NPC or a vehicle must name a prop; otherwise reading the
                // value throws.
                prop = new(owner.databaseManager.GetInfo(item.PropName!.Value), Home.Position, Home.Rotation) { MeansOfActivation = item.MeansOfActivation };
                owner.pdoManager.SetUpQuestPDO(prop);
                prop.TogglePDO(true);
            }
        }

        /// <summary>
        /// Position is left alone, so the last known place can still be read.
        /// </summary>
        public void Remove()
        {
            if (prop != null) owner.pdoManager.RemoveQuestPDO(prop);
            owner.Helpers.NpcHelper.RemoveNpcFromQuest(id, forcedRemove: true);
            owner.Helpers.VehicleHelper.RemoveVehicleFromQuest(id, forcedRemoveObject: true);
            (id, prop, lastInBox) = (-1, null, null);
        }

        /// <summary>Leaves what stays of it where it belongs. It may still fly, or hang on his beam.</summary>
        public void Settle()
        {
            // Without a leftover the object itself stays in play.
            if (item.Stays is not { } stays) return;
            Remove();
            var place = owner.Helpers.Locate(stays.At);
            owner.Helpers.CustomPrefabHelper.SpawnCustomPrefab(stays.Prefab, isSolid: true, place);
            Position = place.Position;
        }

        public void Update()
        {
            // A gone item keeps its position, which also holds the resting place that Settle has
            // set. The vehicle's status can't be null here, since IsGone has just found it.
            if (!IsGone) Position = item.NpcName != null ? owner.Helpers.NpcHelper.GetTargetNpcTransform(id)?.Position ?? Position
                : prop?.Centre ?? owner.Helpers.VehicleHelper.GetQuestVehicleStatusById(id)!.CurrentPosition;
        }

        /// <summary>True in the frame in which it reaches its target.</summary>
        public bool CheckTarget(Vector3 player)
        {
            // Being gone is success only for something to be destroyed; with no object left, no
            // distance or box is tested.
            if (IsGone) return IsReached = item.TargetType == TargetType.ToBeDestroy;
            float distance = Vector3.Distance(Position, player);
            // At exactly 30 metres a thing is not yet pushed away, while at exactly 10 it is
            // pulled up. Something to be destroyed stays unreached as long as it exists.
            return IsReached = item.TargetType switch
            {
                TargetType.PushFarAwayFromPlayer => distance > FarDistance,
                TargetType.PullToPlayer => distance <= NearDistance,
                TargetType.ReachSpace or TargetType.ReachSpaceFromTop or TargetType.ReachSpaceFromBottom => EntersBox(),
                _ => false,
            };
        }

        private bool EntersBox()
        {
            if (item.Target is not { } box || TargetPlace is not { } place) return false;
            var (before, now) = (lastInBox, InBox(place, Position));
            // Stored before any return, so that the next check can compare even if this one fails.
            lastInBox = now;
            if (!box.Contains(now)) return false;
            if (item.TargetType == TargetType.ReachSpace) return true;
            // The side is judged by the last position outside the box. A thing that was outside in
            // the upper half and is now inside fits ReachSpaceFromTop, but not
            // ReachSpaceFromBottom. One that is already inside at its first check has to leave and
            // come in again.
            return before is { } from && !box.Contains(from) && box.IsInUpperHalf(from) == (item.TargetType == TargetType.ReachSpaceFromTop);
        }
    }
}
