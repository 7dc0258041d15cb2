/*
 * Runs the quest tasks in which the player gathers things, either pickups that people drop or
 * props and cars that he loots. For pickups, the kill and health callbacks ask Counts whether a
 * person still has something to drop, Drop lays it down, and Forget records that he has. Picking
 * it up only raises the count; UpdateProcess marks what lies about and ends the task. The two
 * sealed collectors differ in whom they accept and how they remember him. The looting task instead
 * polls a list of targets, each of which puts its object into the world when constructed, and
 * replaces those wrecked before they were looted.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Fetch things that people drop when they are beaten or badly hurt. What an earlier task has laid down counts as well.</summary>
internal abstract class CollectItemTask(QuestData data) : QuestPeopleTask(data)
{
    /// <summary>Metres around him within which it comes to lie.</summary>
    private const float DropRadius = 1;

    [Inject] private ITargetMarkManager targetMarkManager = null!;

    private readonly Key<IInfo> pickupName = data.Key<IInfo>("pickupName");
    private readonly int targetPickupCount = data.Whole("targetPickupCount", 1);

    /// <summary>Whether they drop it only when they are beaten, and not at a share of their health.</summary>
    private readonly bool dropItemIfDie = data.Flag("dropItemIfDie", true);

    /// <summary>
    /// Whole percent of full health, from 0 to 100, and read only when dropItemIfDie is off.
    /// </summary>
    private readonly int percentHPDrop = data.Whole("percentHPDrop", 1);
    private object?[] progress = [];
    private int itemsCollected;

    public override object?[] GetTaskProgress() => progress;

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType)
    {
        // Does not ask dropItemIfDie, so somebody killed by one blow, before his health was ever
        // seen at the set share, still drops his item.
        if (Counts(ownerID, otherID, fraction)) Drop(ownerID, pos);
    }

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
    {
        // The share is rounded before it is compared. With percentHPDrop at 30, 76 of 250 health
        // is 30.4, rounds to 30 and drops; 77 of 250 is 30.8, rounds to 31 and does not.
        if (!dropItemIfDie && MathF.Round(currentHP / maxHP * 100) <= percentHPDrop && Counts(ownerID, otherID, fraction)) Drop(ownerID, pos);
    }

    public override void PickUpTaskItemAction(string pickupName, int amount)
    {
        // Each matching call counts as one item, whatever the amount. The end of the task is left
        // to UpdateProcess.
        if (pickupName == this.pickupName.Name) Count(itemsCollected + 1);
    }

    public override void UpdateProcess()
    {
        foreach (var item in Helpers.CustomPrefabHelper.Pickups)
            if (item.Name == pickupName.Name) targetMarkManager.SetTarget(TargetMarkType.QuestItemTarget, item.Id, item.Place);
        // Compares with at least, not equality, since several items may be picked up between two
        // updates and carry the count past the target.
        if (itemsCollected >= targetPickupCount) FinishTask();
    }

    protected override void SetUpTask() => Count(0);

    protected override void ClearTask()
    {
        // The matches are copied first, because removing a pickup may change the collection that
        // is being walked. Pickups of other names stay.
        foreach (var item in Helpers.CustomPrefabHelper.Pickups.Where(item => item.Name == pickupName.Name).ToArray())
            Helpers.CustomPrefabHelper.RemovePickup(item.Id);
    }

    /// <summary>Whether somebody has still something to drop.</summary>
    protected abstract bool Counts(int ownerID, int otherID, FractionType fraction);

    /// <summary>Forgets somebody who has dropped it.</summary>
    protected abstract void Forget(int id);

    protected void Drop(int id, Vector3 pos)
    {
        var random = World.RandomFor(nameof(Quest));
        var (sin, cos) = MathF.SinCos(random.Range(0, MathF.Tau));
        // The square root spreads the places evenly over the disc. A draw of 0.25 gives half the
        // radius, so a quarter of the drops lands in the inner circle, which has a quarter of the
        // area.
        var place = pos + DropRadius * MathF.Sqrt(random.Range(0f, 1)) * new Vector3(cos, 0, sin);
        // Not inside the wall at which he fell.
        Helpers.CustomPrefabHelper.SpawnPickup(pickupName.Name,
            new(World.Navigation[NavigationKinds.People].Nearest(place, DropRadius) ?? pos, Quaternion.Identity));
        // Must follow each drop, or the next health or death event of the same person would lay
        // down another item.
        Forget(id);
    }

    /// <summary>
    /// Sets the count and the line of progress together so that they cannot differ. After two of
    /// five items the line is [2, 5].
    /// </summary>
    private void Count(int collected) => progress = [itemsCollected = collected, targetPickupCount];
}

/// <summary>Collects items that the quest's own people drop, whoever beats them.</summary>
internal sealed class CollectItemFromCustomNPCTask(QuestData data) : CollectItemTask(data)
{
    public override void UpdateProcess()
    {
        MarkPeople(withFloating: true);
        base.UpdateProcess();
        // After a step back everything may be gone already. The task before brings it again.
        if (Helpers.NpcHelper.People.Count + Helpers.CustomPrefabHelper.Pickups.Count == 0) FailTask();
    }

    /// <summary>
    /// Neither the one who beat him nor the faction matters. Being among the quest's people is
    /// itself the record that he has not dropped yet, which is why Forget takes him out.
    /// </summary>
    protected override bool Counts(int ownerID, int otherID, FractionType fraction) => Helpers.NpcHelper.Find(ownerID) != null;

    protected override void Forget(int id) => Helpers.NpcHelper.RemoveNpcFromQuest(id, forcedRemove: false);

    /// <summary>
    /// The people are copied before the loop because Drop takes each of them out of the quest. If a
    /// body has no transform any more, the item falls where the player stands, so that it stays
    /// within reach.
    /// </summary>
    protected override void SetUpTask()
    {
        base.SetUpTask();
        // Somebody may have fallen while another task ran.
        foreach (var somebody in Helpers.NpcHelper.People.Where(somebody => somebody.IsWasKilled).ToArray())
            Drop(somebody.Id, Helpers.NpcHelper.GetTargetNpcTransform(somebody.Id)?.Position ?? PlayerPosition);
    }
}

/// <summary>Collects items that people of a faction drop when the hero beats them.</summary>
internal sealed class CollectItemFromNPCFactionTask(QuestData data) : CollectItemTask(data)
{
    [Inject] private IPlayerManager playerManager = null!;

    private readonly FractionType npcFraction = data.Choice("npcFraction", FractionType.Gangster);
    /// <summary>
    /// Ids of those who have dropped. These people do not belong to the quest, so there is no list
    /// of its own to take them from.
    /// </summary>
    private readonly HashSet<int> npcAlreadyDrop = [];

    protected override bool Counts(int ownerID, int otherID, FractionType fraction)
    {
        return fraction == npcFraction && playerManager.IsHeroOrHisVehicle(otherID) && !npcAlreadyDrop.Contains(ownerID);
    }

    protected override void Forget(int id) => npcAlreadyDrop.Add(id);

    protected override void ClearTask()
    {
        // Lets the same people drop again if the task is set up once more.
        npcAlreadyDrop.Clear();
        base.ClearTask();
    }
}

/// <summary>Take things apart that stand near the hero. Whoever has used the workshop before knows how.</summary>
internal sealed class LootNearObjectsTask(QuestData data) : AbstractTask(data)
{
    private const string LootScenario = "LootScenario", CraftScenario = "CraftScenario";

    /// <summary>Seconds.</summary>
    private const float ReturnTime = 2;

    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private VehicleDepot depot = null!;

    private readonly int needLootCount = data.Whole("needLootCount", 1);
    private readonly (Key<PDOInfo> Prop, QuestPoint At)[] questPdos = data.List("questPdos", prop => (prop.Key<PDOInfo>("propName"), prop.Point("at")));
    private readonly (Key<VehicleInfo> Car, QuestPoint At, float Health)[] questCars
        = data.List("questCars", car => (car.Key<VehicleInfo>("carName"), car.Point("at"), car.Number("health", 1)));
    private readonly List<LootTarget> targets = [];
    private object?[] progress = [];
    private int lootedCount;
    /// <summary>
    /// Clock time before which no wrecked target is replaced. All targets share it: if two are
    /// wrecked together and one returns at 10, the other waits until 12.
    /// </summary>
    private double comesAgain;

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        // Runs backwards so that RemoveAt does not shift the entries still to be visited.
        for (int i = targets.Count - 1; i >= 0; i--)
        {
            var target = targets[i];
            // Comes before the checks, so a car that has just gone gives up its wreck look in the
            // same update.
            target.Dress();
            if (!target.IsLooted && !target.IsGone)
            {
                targetMarkManager.SetTarget(TargetMarkType.EnemyTarget, target.Id, target.Position);
                continue;
            }
            // What was wrecked before he had it comes again, but not at every moment into the same fire.
            if (!target.IsLooted && World.Clock.Now < comesAgain) continue;
            // The old object goes before Again puts a new one at the same point. A looted target
            // is removed too, but is not replaced.
            target.Remove();
            if (!target.IsLooted) (targets[i], comesAgain) = (target.Again(), World.Clock.Now + ReturnTime);
            else
            {
                targets.RemoveAt(i);
                Count(lootedCount + 1);
            }
        }
        // Checked after the loop, so targets looted in the same update are all counted first.
        if (lootedCount < needLootCount) return;
        tutorialManager.RunCustomScenario(CraftScenario);
        FinishTask();
    }

    protected override void SetUpTask()
    {
        Count(0);
        // Whoever has the craft quest behind him finishes at once. Nothing has been put into the
        // world by then, so ClearTask finds an empty list.
        if (preferenceManager.LoadValue(CraftManager.CraftQuestCompletedKey, false))
        {
            FinishTask();
            return;
        }
        foreach (var (prop, at) in questPdos) targets.Add(new PropTarget(this, databaseManager.GetInfo(prop), Locate(at)));
        foreach (var (car, at, health) in questCars) targets.Add(new CarTarget(this, car, Locate(at), health));
        tutorialManager.RunCustomScenario(LootScenario);
    }

    protected override void ClearTask()
    {
        // Also takes away targets that were never looted, as there may be more of them than
        // needLootCount asks for.
        foreach (var target in targets) target.Remove();
        targets.Clear();
    }

    private void Count(int looted) => progress = [lootedCount = looted, needLootCount];

    /// <summary>An object to be looted, which stands there from its construction on.</summary>
    private abstract class LootTarget
    {
        public abstract int Id { get; }
        public abstract Vector3 Position { get; }
        public abstract bool IsLooted { get; }
        public abstract bool IsGone { get; }

        public abstract LootTarget Again();

        public abstract void Remove();

        /// <summary>Called once a frame, also after it is gone.</summary>
        public virtual void Dress() { }
    }

    private sealed class PropTarget : LootTarget
    {
        private readonly LootNearObjectsTask owner;
        private readonly QuestPseudoDynamicObject prop;
        private readonly Standpoint point;

        public PropTarget(LootNearObjectsTask owner, PDOInfo info, Standpoint point)
        {
            (this.owner, this.point, prop) = (owner, point, new(info, point.Position, point.Rotation));
            owner.pdoManager.SetUpQuestPDO(prop);
            // IsGone is the opposite of IsShown, so a prop that is not switched on here would be
            // taken for a wrecked one and replaced by UpdateProcess.
            prop.TogglePDO(true);
        }

        public override int Id => prop.ID;
        public override Vector3 Position => prop.Centre;
        public override bool IsLooted => prop.WasLooted;
        public override bool IsGone => !prop.IsShown;

        public override LootTarget Again() => new PropTarget(owner, prop.Info, point);

        public override void Remove() => owner.pdoManager.RemoveQuestPDO(prop);
    }

    /// <summary>A car to be looted. One that has lost health looks like a wreck of its kind.</summary>
    private sealed class CarTarget(LootNearObjectsTask owner, Key<VehicleInfo> name, Standpoint point, float health) : LootTarget
    {
        /// <summary>
        /// Spawns the car as the field is initialised, so constructing a CarTarget is enough to
        /// place it, both at first and through Again.
        /// </summary>
        private readonly QuestVehicleStatus car = owner.Helpers.VehicleHelper.SpawnQuestCarAtPosition(
            new(name, point, VehicleGroup.None) { BehaviourType = CarBehaviourType.QuestCar, RemoveCarAfterQuest = true, Health = health });
        private readonly HiddenBody whole = new();
        /// <summary>
        /// The body that now wears the wreck look, or null. Dress compares against it to see
        /// whether anything has changed.
        /// </summary>
        private VehicleContainer? dressed;
        private SceneObject? wreck;

        public override int Id => car.Id;
        public override Vector3 Position => car.CurrentPosition;
        public override bool IsLooted => car.Looted;
        public override bool IsGone => car.IsGone;

        public override LootTarget Again() => new CarTarget(owner, name, point, health);

        public override void Dress()
        {
            // What it was made of serves the next car as soon as it is gone.
            var body = health < 1 && !IsGone ? owner.depot.Find(car.Id) : null;
            // Dress runs every update, and this keeps it from building a second wreck on the same
            // body. A changed or missing body goes on to Undress first.
            if (body == dressed) return;
            Undress();
            if (body == null) return;
            whole.Hide(body.Transform.Object);
            dressed = body;
            wreck = body.Transform.Object.AddChild("Wreck");
            wreck.Add(new ModelRenderer { Model = owner.World.Models.Get(body.Info.DestroyedModel), GivesWay = true });
        }

        public override void Remove()
        {
            // The body gets its own look back before the car is removed, because it may serve
            // another car, which would otherwise appear as a wreck.
            Undress();
            owner.Helpers.VehicleHelper.RemoveVehicleFromQuest(car.Id, forcedRemoveObject: true);
        }

        /// <summary>
        /// Also called when nothing is dressed, from Remove or before the first wreck, so it has to
        /// cope with a null wreck and nothing hidden.
        /// </summary>
        private void Undress()
        {
            wreck?.Destroy();
            whole.Show();
            (wreck, dressed) = (null, null);
        }
    }
}
