using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Lists;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Equipment.Selector;

public interface IWeaponSelectorView : IView
{
    /// <summary>Leaves for the shop, at the weapon in the hand.</summary>
    void ShopButtonClick();
}

/// <summary>The weapon selector, which pauses the game: equipped weapons in a ring, and all that the player owns in a list beside it.</summary>
public sealed class WeaponSelectorView : BaseView, IWeaponSelectorView, ITimeScaleChanger, IBackButtonListener
{
    private static readonly Vector2 Cell = new(332, 228);

    private const float Gap = 24;

    /// <summary>How far a stick is pushed to point at a weapon, and the cosine of the angle by which it may miss that.</summary>
    private const float LeastPush = 0.6f, LeastAlong = 0.8f;

    /// <summary>Seconds within which letting go of a gamepad's button leaves the view open: the same thumb chooses from the list.</summary>
    private const double ShortHold = 0.5;

    private readonly List<WeaponInfo> boughtWeapons = [];

    [Inject] private IWeaponSelectorController weaponSelectorController = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ICommonGameUIController commonGameUiController = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private IWeaponModsManager weaponModsManager = null!;
    [Inject] private IWeaponProgressionTracker progressionTracker = null!;
    [Inject] private IWeaponModsView weaponModsView = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    private SelectableWeaponSlot[] weaponSlotViews = [];
    private Rows<OwnedWeaponButton> weaponsButtons = null!;
    private LoopedVerticalSelectingScroll selectingScroll = null!;
    private SceneObject ring = null!, improveHint = null!;
    private Group own = null!, hud = null!;
    private Label nameField = null!, levelField = null!;
    private LocalizedHints hints = null!;

    /// <summary>The weapon that the middle of the ring tells of.</summary>
    private WeaponInfo? described;

    /// <summary>Whether the weapons key is down, and whether that is a second press, which closes the view.</summary>
    private bool isKeyHeld, isSecondPress;

    private double openedAt;

    private bool IsKeyDown => World.Input.Bindings.Find(nameof(InputType.Weapons))?.Read(World.Input) > 0;

    private bool CanImprove => described != null && storageManager.IsItemBought(described.GetName()) && weaponModsManager.ItemIsModdable(described.GetName());

    /// <summary>Adds the screen with its controller.</summary>
    /// <param name="hud">Put out of sight meanwhile: its words would show between the plates.</param>
    public static WeaponSelectorView AddTo(SceneObject canvas, SceneObject hud)
    {
        var screen = canvas.AddBackdrop("WeaponSelector", BackdropKind.Veil).Fill().Object;
        screen.IsActive = false;
        screen.Add(new WeaponSelectorController());
        screen.Add(new FocusScope());
        var view = screen.Add(new WeaponSelectorView());
        (view.own, view.hud) = (screen.Add(new Group()), hud.Find<Group>() ?? hud.Add(new Group()));
        view.BuildRing(screen);
        view.BuildList(screen.AddMenuColumn("Weapons"));
        view.hints = screen.AddHints().Object.Get<LocalizedHints>();
        return view;
    }

    public override IUIController? GetCurrentController() => weaponSelectorController;

    public override ViewType GetViewType() => ViewType.PopUp;

    public override void Open()
    {
        base.Open();
        timeScaleManager.Pause(this);
        (isKeyHeld, isSecondPress, openedAt) = (IsKeyDown, false, Clock.UnscaledNow);
        hud.Opacity = 0;
        Hint choose = Hint.Choose, back = new(InterfaceKey.Back, "Back", Close);
        hints.Hints = shopManager.IsLocked() ? [choose, back] : [new(InterfaceKey.Next, "Shop", ShopButtonClick), choose, back];
        RefreshPanel();
        RebuildList();
        var inHand = playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);
        Highlight(inHand?.GetName());
        selectingScroll.Snap();
        Describe(inHand);
        ring.AllBelow<WeaponButton>().FirstOrDefault(button => button.Weapon == inHand)?.Button.TakeFocus();
    }

    public override void Close()
    {
        base.Close();
        timeScaleManager.Resume(this);
        hud.Opacity = 1;
    }

    /// <summary>Refreshes the view after the screen of modifications, where points may have been spent.</summary>
    public override void OnFocus()
    {
        base.OnFocus();
        (own.Opacity, isKeyHeld) = (1, IsKeyDown);
        Describe(described);
    }

    public void BackButtonClicked(bool isSceneContext) => Close();

    public void ShopButtonClick()
    {
        Close();
        canvasManager.OpenGlobalView(GlobalView.Shop);
        commonGameUiController.OpenShopOnEquippedWeapon();
    }

    protected override void OnFrame()
    {
        var focus = World.Interface.Focus;
        if (!Object.Get<FocusScope>().IsOpen) return;
        PointWithStick();
        var owned = focus.Current?.Object.Find<OwnedWeaponButton>();
        if (owned != null && !focus.IsByPointer) selectingScroll.SetCurrentItem(boughtWeapons.IndexOf(owned.Weapon));
        if ((owned?.Weapon ?? focus.Current?.Object.Find<WeaponButton>()?.Weapon) is { } weapon && weapon != described) Describe(weapon);
        if (isKeyHeld && !IsKeyDown)
        {
            isKeyHeld = false;
            TakePointedWeapon();
            // A lesson waits until he has chosen.
            bool staysOpen = gameConditionManager.IsTutorialActive() || World.Input.LastDevice == Device.Gamepad && Clock.UnscaledNow < openedAt + ShortHold;
            // Below an answer to his choice it stays, or the game would go on meanwhile.
            if ((isSecondPress || !staysOpen) && Object.Get<FocusScope>().IsOpen) Close();
        }
        // On a gamepad the same button moves the focus.
        else if (!isKeyHeld && IsKeyDown && World.Input.LastDevice != Device.Gamepad) isKeyHeld = isSecondPress = true;
        else if (World.Interface.WasPressed(InterfaceKey.Extra)) Improve();
        else if (World.Interface.WasPressed(InterfaceKey.Next) && !shopManager.IsLocked()) ShopButtonClick();
    }

    /// <summary>Moves the focus to the field of the ring at which the right stick points, since the left thumb holds the key.</summary>
    private void PointWithStick()
    {
        var stick = new Vector2(World.Input[Axis.PadRightX], World.Input[Axis.PadRightY]);
        if (stick.Length() < LeastPush) return;
        var (middle, way) = (ring.Get<Rectangle>().Middle, Vector2.Normalize(stick));
        var pointed = ring.AllBelow<WeaponButton>().Where(button => World.Interface.Focus.CanHold(button.Button) && Along(button) > LeastAlong).MaxBy(Along);
        if (pointed is { Button.IsFocused: false }) pointed.Button.TakeFocus();

        float Along(WeaponButton button) => Vector2.Dot(Vector2.Normalize(button.Button.Area.Middle - middle), way);
    }

    /// <summary>Takes the weapon of ring or list that has the focus, if that has moved while the key was held.</summary>
    private void TakePointedWeapon()
    {
        var (pointed, inHand) = (World.Interface.Focus.Current?.Object, playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot));
        if (pointed?.Find<WeaponButton>()?.Weapon is { } weapon && weapon != inHand) ItemClick(weapon.WeaponSlot);
        else if (pointed?.Find<OwnedWeaponButton>()?.Weapon is { } owned)
        {
            if (owned != inHand) OnInventoryItemButtonClick(owned.GetName());
            // A quest may forbid it, or ask first.
            if (owned == playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot)) Close();
        }
    }

    private void ItemClick(WeaponSlot slot)
    {
        weaponSelectorController.SelectItem(slot);
        Close();
    }

    private void OnInventoryItemButtonClick(string itemName)
    {
        if (weaponSelectorController.Refuses(boughtWeapons.Find(weapon => weapon.GetName() == itemName)!))
        {
            // The reason is told in the city.
            Close();
            return;
        }
        if (!slotsManager.IsItemEquipped(itemName)) shopUIController.OnEquipItemByName(itemName);
        weaponSelectorController.TakeInHand(itemName);
        RefreshPanel();
        Highlight(itemName);
    }

    private void Improve()
    {
        if (!CanImprove) return;
        weaponModsView.Open(described!.GetName());
        own.Opacity = 0;
    }

    private void RefreshPanel()
    {
        var items = weaponSelectorController.GetEquippedItems();
        foreach (var view in weaponSlotViews) view.Setup(items, ItemClick, currentActorProcessor.IsPlayerCarDrive());
    }

    /// <summary>Builds the list of weapons anew at each opening, since a rental may have run out.</summary>
    private void RebuildList()
    {
        var owned = new List<IInfo>();
        storageManager.GetAllItems(owned);
        boughtWeapons.Clear();

        // Robots take their crafted guns by themselves, and no man can lift one.
        boughtWeapons.AddRange(owned.OfType<WeaponInfo>().Where(weapon => weapon.ShopCategory is not (ShopCategory.Grenade or ShopCategory.VehicleWeapon)));
        selectingScroll.ClearItems();
        weaponsButtons.Show(boughtWeapons,
            (button, weapon, _) => button.Init(weapon, localizationManager.Translate(weapon.TitleKey), AmmoOf(weapon), OnInventoryItemButtonClick));
        selectingScroll.UpdateItems();
    }

    private string AmmoOf(WeaponInfo weapon) => weapon is RangeWeaponInfo { AmmoType.IsNone: false } ranged
        ? $"{storageManager.GetItemCount(storageManager.GetAmmoTypeCartridge(weapon.GetName()))}/{storageManager.GetItemCount(ranged.AmmoType.Name)}"
        : "";

    private void Highlight(string? itemName)
    {
        for (int i = 0; i < weaponsButtons.Count; i++)
        {
            string name = boughtWeapons[i].GetName();
            weaponsButtons[i].Refresh(name == itemName, slotsManager.IsItemEquipped(name));
            if (name == itemName) selectingScroll.SetCurrentItem(i);
        }
    }

    private void Describe(WeaponInfo? weapon)
    {
        described = weapon;
        nameField.Text = weapon == null ? "" : localizationManager.Translate(weapon.TitleKey);
        levelField.Text = "";
        improveHint.IsActive = CanImprove;
        if (!CanImprove) return;
        int points = progressionTracker.FreeProgressionPoints(weapon!.GetName());
        levelField.Text = Translate("WeaponLevel", progressionTracker.CurrentLevel(weapon.GetName())) + (points > 0 ? "\n" + Translate("WeaponFreePoints", points) : "");
    }

    private string Translate(string key, int figure) => localizationManager.Translate(new LocalizationManager.String(key, [figure]));

    private void BuildRing(SceneObject screen)
    {
        ring = screen.AddArea("Ring").Fill(Metrics.Column, 0, Metrics.Margin, Metrics.Margin).Object;
        (int Right, int Down)[] round = [(0, -1), (1, -1), (1, 0), (1, 1), (0, 1), (-1, 1), (-1, 0)];
        weaponSlotViews =
        [
            new DoubleSlot(Place(-1, -1), WeaponSlots.Round[0], WeaponSlots.Round[1]),
            .. round.Select((place, i) => new SingleSlot(Place(place.Right, place.Down), WeaponSlots.Round[i + 2])),
        ];
        var middle = Place(0, 0).Object;
        middle.Add(new Backdrop(BackdropKind.Plate));
        middle.Add(new Stack { Spacing = 6, Padding = new(16, 0, 16, 0), Gather = 0.5f });
        nameField = middle.AddLabel("Name", "", Letters.Label, Palette.Cloth, wraps: true, align: TextAlign.Centre);
        levelField = middle.AddLabel("Level", "", Letters.Note, Palette.InkQuiet, wraps: true, align: TextAlign.Centre);

        // In the middle, so that the mouse gets there from any weapon without crossing another.
        improveHint = middle.AddGap(52).Object;
        Sewing.AreaOf(improveHint.AddHints(new Hint(InterfaceKey.Extra, "Improve", Improve))).Place(Spot.Middle, 0, 0, 0, 0);

        Rectangle Place(int right, int down) => ring.AddArea("Place").Place(Spot.Middle, right * (Cell.X + Gap), down * (Cell.Y + Gap), Cell.X, Cell.Y);
    }

    private void BuildList(SceneObject column)
    {
        var list = column.AddArea("Owned").Fill(Metrics.Margin, 168, 76, 32).Object;
        list.Add(new ClipArea());
        selectingScroll = list.Add(new LoopedVerticalSelectingScroll { Looped = true, LoopThreshold = 10, SmoothSpeed = 10, Spacing = 6 });
        weaponsButtons = new(list, OwnedWeaponButton.Template);
    }
}
