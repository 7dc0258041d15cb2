/*
 * Creates the usable items, binds four of them to keys, updates them each frame and tells
 * listeners when clothes change. A key press goes through UseUsableInput, which goes by the item's
 * count; use on behalf of the game goes through UseExtraUsable, which also needs the player's
 * consent in CanAutoUse. When an item has run out, the press ends in a refusal sound and an offer
 * from OfferShop or, for medical kits, possibly in a dialog. PostResolved must have run before the
 * other methods, since it fills the items that they share.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Equipment.Usables;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Equipment;

/// <summary>Binds the hero's consumables to their keys and updates them.</summary>
[Singleton]
public sealed class InventoryManager : Component, IInventoryManager, IMedKitHolder, IPostResolved
{
    public const string RepairKit = "Item/RepairKit", Armor = "Item/Armor", MedKit = "Item/SmallMedkit", StaminaKit = "Item/StaminaKit";

    private const string Infantry = "Item/Parachute/Infantry", Glider = "Item/Parachute/Glider", Jetpack = "Item/Parachute/Jetpack";
    private const float OfferSeconds = 5;

    private readonly EventController<InventoryEvent, InventoryEventParameters> eventController = new();
    /// <summary>
    /// Finds an item by its content key. Two keys can lead to the same item, so this is not the
    /// collection to update from.
    /// </summary>
    private readonly Dictionary<string, BaseUsableItem> usables = [];
    /// <summary>
    /// Holds each registered item once, in the order of registration, which also decides which
    /// spare parachute is chosen first.
    /// </summary>
    private readonly List<BaseUsableItem> stepped = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICommonGameUIController commonGameUiController = null!;

    private UsableMedKit usableMedKit = null!;
    /// <summary>
    /// The last offer made; it is kept after it has been withdrawn, so that the same request can
    /// use it again.
    /// </summary>
    private NoticeOffer? shopOffer;

    EventController<InventoryEvent, InventoryEventParameters> IEventController<InventoryEvent, InventoryEventParameters>.Events => eventController;

    /// <summary>Whether kits are used automatically, which is the player's choice.</summary>
    internal bool CanAutoUse { get; private set; }

    public void PostResolved()
    {
        var repairKit = Register(new UsableRepairKit(this, databaseManager.GetInfo<RepairKitInfo>(RepairKit)));
        var armor = Register(new UsableArmor(this, databaseManager.GetInfo<ArmorKitInfo>(Armor)));
        usableMedKit = Register(new UsableMedKit(this, databaseManager.GetInfo<MedKitInfo>(MedKit)));
        var staminaKit = Register(new UsableStaminaKit(this, databaseManager.GetInfo<StaminaKitInfo>(StaminaKit)));
        Register(new UsableParachute(this, Infantry));
        // The jetpack has no item of its own: its key leads to the glider's. It is set here and
        // not through Register, which would update the item twice a frame.
        usables[Jetpack] = Register(new UsableParachute(this, Glider));

        var keys = new ActorInputs(inputManager);
        keys.OnPress(InputType.UseRepairKit, () => UseUsableInput(repairKit));
        keys.OnPress(InputType.UseArmor, () => UseUsableInput(armor));
        keys.OnPress(InputType.UseMedKit, UseMedKitInput);
        keys.OnPress(InputType.UseStaminaKit, () => UseUsableInput(staminaKit));

        // The options, where this is set, close when the pause ends.
        canvasManager.AddListener<PauseDeactivateEvent>(_ => RefreshCanAutoUse(), EventContextType.Scene);
        // The listener runs only when a pause ends, so the first value has to be read here.
        RefreshCanAutoUse();
        slotsManager.AddListener<SlotsEquipmentEvent>(change =>
        {
            if (change.EquipmentType == EquipmentType.Cloth) eventController.RaiseEvent<ChangeClothEvent>(default);
        }, EventContextType.Scene);
        // Raised once without a change, so that those who already listen take in the clothes that
        // he wears now.
        eventController.RaiseEvent<ChangeClothEvent>(default);
    }

    /// <summary>
    /// The check comes first because the indexer throws on an unknown key. The result is that of
    /// UseItem, so it can still be false after the check has passed.
    /// </summary>
    public bool UseExtraUsable(string usableId) => CanUseUsableItem(usableId) && usables[usableId].UseItem();

    /// <summary>
    /// An unknown key gives false. With automatic use switched off the answer is false for every
    /// item, however many he has.
    /// </summary>
    public bool CanUseUsableItem(string usableId) => CanAutoUse && usables.TryGetValue(usableId, out var item) && item.CanUse;

    public void ReplaceEmptyParachute()
    {
        // Does nothing if the back slot holds something other than a parachute, or if one of the
        // worn kind is left.
        if (slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is not ParachuteSupportInfo worn || storageManager.GetItemCount(worn.GetName()) > 0) return;
        // Takes the first kind in stock. With no gliders left on his back and two infantry
        // parachutes in store, the infantry one is equipped; with none in store he keeps the empty
        // one.
        if (stepped.Find(item => item is UsableParachute { ItemCount: > 0 }) is { } spare) slotsManager.EquipItem(spare.ItemType);
    }

    public void UseMedKitForTeamMate()
    {
        // Without a kit, a locked shop gives the refusal sound and an open one is shown at once,
        // with no offer first. With a kit, it is taken from the store only if the healing reports
        // success, so a refused healing costs nothing.
        if (usableMedKit.ItemCount < 1 && shopManager.IsLocked()) soundManager.Play(SoundType.Refused, 0);
        else if (usableMedKit.ItemCount < 1) commonGameView.OpenShopOnCurrentItem(MedKit);
        else if (npcManager.RefreshTeammateHealth(usableMedKit.GetTeammateMedKitPower())) storageManager.ChangeItemCount(MedKit, -1, false);
    }

    public float GetInstantlyRestoredHP() => usableMedKit.GetInstantlyRestoredHP(out _);

    public bool IsRegenActive() => usableMedKit.IsRegenActive();

    protected override void OnFrame()
    {
        foreach (var item in stepped) item.ProcessUpdate();
    }

    /// <summary>
    /// Fills the item's injected fields before it is first updated or used. Add throws if two items
    /// have the same type, and the concrete type is handed back so that the caller can keep it.
    /// </summary>
    private T Register<T>(T item) where T : BaseUsableItem
    {
        usables.Add(item.ItemType, context.InjectDependenciesTo(item));
        stepped.Add(item);
        return item;
    }

    private void RefreshCanAutoUse() => CanAutoUse = preferenceManager.LoadValue(OptionsKeysContainer.AutoUseConsumables, true);

    private void UseUsableInput(BaseUsableItem item)
    {
        // A pressed key is the player's own decision, so CanAutoUse is not asked here.
        if (item.ItemCount > 0)
        {
            item.UseItem();
            return;
        }

        soundManager.Play(SoundType.Refused, 0);
        OfferShop(item.ItemType);
    }

    /// <summary>Uses a first-aid kit. Without one the notice key offers an advert for a kit, which the next press uses.</summary>
    private void UseMedKitInput()
    {
        // Without a kit and without an advert this takes the usual way too, which then refuses and
        // offers the shop.
        if (usableMedKit.ItemCount > 0 || !adsManager.IsRewardReady())
        {
            UseUsableInput(usableMedKit);
            return;
        }

        soundManager.Play(SoundType.Refused, 0);
        // The first callback adds one kit but does not use it; the second falls back on the shop
        // offer.
        commonGameUiController.OpenAidKitDialog(() => storageManager.ChangeItemCount(MedKit, 1, false), () => OfferShop(MedKit));
    }

    /// <summary>
    /// Both halves of the race test are needed: on foot in a quest, or driving without one, the
    /// offer is still made.
    /// </summary>
    public void OfferShop(string itemType, bool isAnswer = true)
    {
        // Nobody goes shopping in the middle of a race.
        if (shopManager.IsLocked() || (gameConditionManager.IsQuestActive() && playerManager.IsPlayerCarDrive())) return;
        var item = databaseManager.GetInfo<ShopItemInfo>(itemType);
        // The former offer goes first, so that two offers from here never stand side by side.
        // Requests count as the same if title key and IsAnswer agree; then the old object is
        // offered again, and otherwise a new one takes its place.
        if (shopOffer != null) noticeKey.Withdraw(shopOffer);
        // Asked for again it stays the same offer, for which the key need not be read anew.
        if (shopOffer?.TitleKey != item.TitleKey || shopOffer.IsAnswer != isAnswer) shopOffer = new()
        {
            Icon = item.Icon,
            TitleKey = item.TitleKey,
            AnswerKey = "Shop",
            Rank = OfferRank.Urgent,
            IsAnswer = isAnswer,
            Seconds = OfferSeconds,
            Accept = () => commonGameView.OpenShopOnCurrentItem(itemType),
        };
        noticeKey.Offer(shopOffer);
    }
}
