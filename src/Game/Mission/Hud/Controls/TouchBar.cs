/*
 * Builds the row of touch buttons at the upper edge of the screen and keeps its shop button in
 * step with the shop. AddTo puts the component on the screen, fills its fields and hands the row,
 * hidden at first, to a DeviceSwitch; the other members rely on those fields. Taps lead to
 * GoToShop, FreeGemsClick or the caller's pause action, while lock events, attention and discounts
 * change only the look of the shop button.
 */
using System.Globalization;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Input.OnScreen;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>Buttons at the upper edge of a touch screen: pause, shop and free gems.</summary>
public sealed class TouchBar : Component, IPostResolved
{
    private const string ShopButtonAnimationState = "NeedAtention";
    private const float Size = 84;

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    private TouchButtonLook shop = null!;
    private Label discounts = null!;
    private Motions motions = null!;
    private SceneObject freeGems = null!;

    public bool ShowsFreeGems { get => freeGems.IsActive; set => freeGems.IsActive = value; }

    /// <summary>Whether the weapon in the hand has no round left, neither in it nor in reserve.</summary>
    public bool IsWeaponEmpty => playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo().GetTotalAmmo() == 0;

    public static TouchBar AddTo(SceneObject screen, Action pause)
    {
        var bar = screen.Add(new TouchBar());
        var row = screen.AddLine("TouchBar", spacing: 20, gather: 0.5f).Place(Spot.Upper, 0, 32, 400, Size).Object;
        row.IsActive = false;
        screen.Add(new DeviceSwitch { Thing = row, IsForFingers = true });

        bar.shop = Add("Shop", "shop", bar.GoToShop).Get<TouchButtonLook>();
        // The curve |cos(πt)| is 1 at t = 0, 0 at t = 0.5 and 1 again at t = 1, so the end of one
        // loop meets the start of the next without a jump.
        bar.motions = bar.shop.Object.Add(new Motions())
            .With(ShopButtonAnimationState, new(0.9f, t => MathF.Abs(MathF.Cos(t * MathF.PI))) { Scale = 1.15f, Loops = true });
        bar.discounts = bar.shop.Object.AddLabel("Discounts", "", Letters.Small, Palette.Teal, align: TextAlign.End);
        bar.discounts.Hem = Metrics.Hem;
        Sewing.AreaOf(bar.discounts).Place(Spot.UpperRight, 0, 0, Size, 28);
        Add("Menu", "pause", pause);
        bar.freeGems = Add("FreeGems", "gem", bar.FreeGemsClick);
        bar.freeGems.IsActive = false;
        return bar;

        SceneObject Add(string name, string icon, Action tapped)
        {
            var button = row.AddTouchButton(name, icon, tapped);
            button.Size = new(Size);
            return button.Object;
        }
    }

    public void PostResolved()
    {
        // Changes the icon only. The button can still be tapped, and GoToShop asks for the lock
        // itself.
        shopManager.AddListener<ShopLockEvent>(news => shop.Icon = news.IsLocked ? "lock" : "shop", EventContextType.Scene);
    }

    public void SetAttention(bool isOn)
    {
        // A shop button that is not running counts as a request to stop, even if the caller wants
        // attention.
        isOn &= shop.IsRunning;
        // Repeated calls with the same state must not start the motion afresh.
        if (isOn == motions.IsPlaying) return;
        if (isOn) motions.Play(ShopButtonAnimationState);
        else motions.Finish();
    }

    public void SetDiscounts(int count) => discounts.Text = count > 0 ? count.ToString(CultureInfo.CurrentCulture) : "";

    /// <summary>Opens the shop, at the weapon in the hand if that is empty.</summary>
    public void GoToShop()
    {
        if (shopManager.IsLocked()) return;
        // Without a weapon control the total is null, and null == 0 is false, so a bare hand does
        // not count as empty and the shop opens at no particular weapon.
        var weapon = IsWeaponEmpty ? playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) : null;
        canvasManager.OpenGlobalView(GlobalView.Shop, weapon != null ? [weapon] : null);
    }

    public void FreeGemsClick()
    {
        canvasManager.OpenGlobalView(GlobalView.Menu);
        canvasManager.OpenView(GlobalView.IAPCredits);
    }
}
