using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Films;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>
/// Adds an object to the world until the quest is over: any model, solid unless the file says otherwise; or a small scene without a camera, which
/// also plays during talks.
/// </summary>
internal sealed class SpawnCustomPrefabTask(QuestData data) : InstantTask(data)
{
    private readonly string? timeline = data.Name("timeline", NameKind.Timeline, null);
    private readonly string spawnedPrefab = data.Has("timeline") ? "" : data.Name("spawnedPrefab", NameKind.Model);
    private readonly QuestPoint[] spawnPositions = data.Points("at");
    private readonly bool isSolid = data.Flag("isSolid", true);

    public override bool SetsScene => true;

    public override IEnumerable<string> GetModels(World world) => timeline != null ? world.Timelines.Get(timeline).Models : [spawnedPrefab];

    protected override void Do()
    {
        foreach (var point in spawnPositions)
            if (timeline != null) Helpers.CustomPrefabHelper.SpawnScene(timeline, Locate(point));
            else Helpers.CustomPrefabHelper.SpawnCustomPrefab(spawnedPrefab, isSolid, Locate(point));
    }
}

/// <summary>Removes all those objects, or only one small scene.</summary>
internal sealed class RemoveCustomPrefabTask(QuestData data) : InstantTask(data)
{
    private readonly string? timeline = data.Name("timeline", NameKind.Timeline, null);

    public override bool SetsScene => true;

    protected override void Do()
    {
        if (timeline != null) Helpers.CustomPrefabHelper.RemoveScene(timeline);
        else Helpers.CustomPrefabHelper.RemoveSpawnedPrefabs();
    }
}

/// <summary>Puts a model on the roof of the hero's vehicle.</summary>
internal sealed class LoadVehicleTask(QuestData data) : InstantTask(data)
{
    private readonly string load = data.Name("load", NameKind.Model);

    public override IEnumerable<string> GetModels(World world) => [load];

    protected override void Do() => Helpers.CustomPrefabHelper.LoadVehicle(load);
}

/// <summary>Takes everything off that roof.</summary>
internal sealed class UnloadVehicleTask(QuestData data) : InstantTask(data)
{
    protected override void Do() => Helpers.CustomPrefabHelper.UnloadVehicle();
}

/// <summary>Places a pickup that the quest wants collected: at a point, or a step beside the hero.</summary>
internal sealed class SpawnQuestItem(QuestData data) : InstantTask(data)
{
    private readonly Key<IInfo> pickUpName = data.Key<IInfo>("pickUpName");
    private readonly QuestPoint? pickupTransform = data.FindPoint("at");
    private int? pickup;

    protected override void Do()
    {
        if (pickup is { } old) Helpers.CustomPrefabHelper.RemovePickup(old);
        pickup = Helpers.CustomPrefabHelper.SpawnPickup(pickUpName.Name, pickupTransform != null ? Locate(pickupTransform) : BesideHero());
    }

    private Standpoint BesideHero()
    {
        const float aside = 2;
        return new(World.Navigation[NavigationKinds.People].Nearest(PlayerPosition + Vector3.UnitX * aside, aside / 2) ?? PlayerPosition, Quaternion.Identity);
    }
}

/// <summary>Hides objects of the location by their names until the quest is over.</summary>
internal sealed class HideGameObjectTask(QuestData data) : InstantTask(data)
{
    private readonly string[] spatialObjects = data.List("spatialObjects", name => name.Value.Text());

    protected override void Do()
    {
        foreach (string id in spatialObjects) Helpers.SpatialObjectHelper.EnableObjectById(id, false);
    }
}

/// <summary>Shows or hides objects that cutscenes control.</summary>
internal sealed class TurnObjectOnSceneOnOffTask(QuestData data) : InstantTask(data)
{
    [Inject] private IObjectsOnSceneControlManager objectsOnSceneControlManager = null!;

    private readonly SwitchObjectName switchObjectName = data.Choice("switchObjectName", SwitchObjectName.None);
    private readonly bool isSetActive = data.Flag("isSetActive");

    protected override void Do() => Helpers.SpatialObjectHelper.Enable(objectsOnSceneControlManager.Find(switchObjectName), isSetActive);
}

internal sealed class EnableAllJumpersTask(QuestData data) : InstantTask(data)
{
    private readonly bool status = data.Flag("status");

    protected override void Do() => Helpers.JumperHelper.AllObjectsEnable = status;
}

internal sealed class ShopLockTask(QuestData data) : InstantTask(data)
{
    private readonly bool isLocked = data.Flag("isLocked", true);

    protected override void Do() => Helpers.PlayerHelper.SetLockShop(isLocked);
}

/// <summary>Lists an item first in the shop until the quest is over.</summary>
internal sealed class SetPriorityInShopTask(QuestData data) : InstantTask(data)
{
    private readonly Key<ShopItemInfo> itemName = data.Key<ShopItemInfo>("itemName");
    private readonly bool setPriority = data.Flag("setPriority", true);

    protected override void Do() => Helpers.PlayerHelper.SetPriorityInShop(itemName.Name, setPriority);
}

/// <summary>Makes an item available in the shop for good that is only listed on request, and says so, or hides it until the next start.</summary>
internal sealed class ItemDisplayRequestTask(QuestData data) : InstantTask(data)
{
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private readonly Key<ShopItemInfo> itemName = data.Key<ShopItemInfo>("itemName");
    private readonly bool display = data.Flag("display", true);

    protected override void Do()
    {
        shopManager.DisplayItemRequiringRequest(itemName.Name, display);
        if (!display) return;
        storageManager.UnlockItem(itemName.Name);
        commonGameView.ActivateTip(TipType.InShop, databaseManager.GetInfo(itemName).TitleKey);
    }
}

/// <summary>Leads the player to get an item in the shop, free this once, and to equip it. Who skips the lesson without it fails the quest.</summary>
internal sealed class GuidedShopTask(QuestData data) : AbstractTask(data)
{
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    private readonly Key<ShopItemInfo> itemName = data.Key<ShopItemInfo>("itemName");
    private readonly string buyCustomScenarioType = data.Name("buyCustomScenarioType", NameKind.Lesson),
        equipCustomScenarioType = data.Name("equipCustomScenarioType", NameKind.Lesson);

    private bool IsBought => storageManager.IsItemBought(itemName.Name);

    private bool IsEquipped => slotsManager.IsItemEquipped(itemName.Name);

    public override void UpdateProcess()
    {
        if (tutorialManager.CurrentElement != null)
        {
            // The last step may be the purchase itself.
            if (IsBought && gameConditionManager.IsFinalScenarioElement()) FinishTask();
        }
        else
        {
            // Whoever has skipped the lesson gets what it would have led him to.
            if (!IsBought) storageManager.GiveReward(new(new(itemName.Name), 1));
            if (!IsEquipped) slotsManager.EquipItem(itemName.Name);
            FinishTask();
        }
    }

    protected override void SetUpTask()
    {
        if (IsEquipped)
        {
            FinishTask();
            return;
        }
        if (!IsBought) shopUIController.SetFreePrice(itemName.Name);
        tutorialManager.RunCustomScenario(IsBought ? equipCustomScenarioType : buyCustomScenarioType);
    }

    protected override void ClearTask() => shopUIController.SetFreePrice("");
}
