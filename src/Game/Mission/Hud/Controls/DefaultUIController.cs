/*
 * Runs the controls of the hero's main panel and passes their state to IDefaultView: crosshair,
 * hit mark, throwing, parachute, taps and reloading. PostResolved subscribes to weapon, ammo,
 * equipment and input events, so it has to run before the first frame. Those events and OnOpen end
 * in ShowThrowWeapon, which works out whether he can throw and has anything to throw; IsClosed and
 * the offer of the shop then read these two flags. OnFrame fades the hit mark and, while the panel
 * is open, looks at the throw lock once a second.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Player.Displays;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Hud.Controls;

public sealed class DefaultUIController : VehicleInteractUIController, IDefaultUIController
{
    private const float HitMarkFadePeriod = 0.5f, OfferSeconds = 5;
    /// <summary>
    /// Seconds between two taps, and the distance between them in the units of the screen point
    /// that OnScreenClick receives.
    /// </summary>
    private const float DoubleTapMaxPeriod = 0.75f, DoubleTapMaxDistance = 100;
    private const float UpdateVisualThrowLockIntervalSeconds = 1;

    /// <summary>The hit mark loses twice its age in each thirtieth of a second; this is that decay for any frame rate.</summary>
    private const float HitMarkDecay = 30;

    [Inject] private IDefaultView view = null!;
    [Inject] private IAimAssistManager aimAssistManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private IVehicleView[]? vehicleViews;
    private SlowUpdateProc updaterVisualThrowLock = null!;
    private NoticeOffer? throwShopOffer;
    private bool hitMarkStatus, critStatus, isHaveThrowAmmo, canThrow = true, isParachuteHeldBack;
    private float hitMarkTimer;
    private Vector3 lastClickPosition;
    /// <summary>
    /// Infinitely long ago, so that the first click counts as a single one.
    /// </summary>
    private double lastClickTime = double.NegativeInfinity;

    public override IVehicleInteractView GetView() => view;

    public override void PostResolved()
    {
        base.PostResolved();
        ToggleInteractButton(false);
        updaterVisualThrowLock = new(UpdateThrowLock, UpdateVisualThrowLockIntervalSeconds);
        PlayerWeaponManager.AddListener<ChangeWeaponEvent>(WeaponChanged, EventContextType.Scene);
        PlayerWeaponManager.AddListener<ChangeAmmoCountEvent>(WeaponChanged, EventContextType.Scene);
        PlayerWeaponManager.AddListener<WeaponRefusedEvent>(TellOfLock, EventContextType.Scene);
        // Only a press (above zero) with nothing left to throw is answered here, by offering the
        // shop. A closed panel, an archetype that can't throw or a locked slot gets no offer.
        inputManager.SubscribeToInputEvent(InputType.Throw, value =>
        {
            if (value > 0 && IsOpened && canThrow && !isHaveThrowAmmo && !PlayerWeaponManager.IsIgnoreInput(ShotSlot.Throw)) OfferThrowShop();
        }, callWithLastInput: false);
        // Whether he can throw depends on the archetype, so a change of it has to refresh the
        // button as ammo does.
        slotsManager.AddListener<SlotsEquipmentEvent>(news =>
        {
            if (news.EquipmentType == EquipmentType.Archetype) ShowThrowWeapon();
        }, EventContextType.Scene);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        // A mark still fading from before is taken away; the flag goes first, since ControlHitMark
        // hands it on to the views.
        if (hitMarkStatus)
        {
            hitMarkStatus = false;
            ControlHitMark(0);
        }
        ShowThrowWeapon();
        // The lock isn't polled while the panel is closed, so it is read at once rather than up to
        // a second later.
        UpdateThrowLock();
        Reload(force: false);
    }

    /// <summary>
    /// Adds its own locks to those of the base, but only while this panel is open; closed, it
    /// leaves the answer to the base alone.
    /// </summary>
    public override bool IsClosed(InputType type) => base.IsClosed(type) || IsOpened && type switch
    {
        InputType.Parachute => isParachuteHeldBack,
        InputType.Throw => !canThrow,
        _ => false,
    };

    public void SetCrosshairScatter(float value) => view.SetCrosshairScatter(value);

    public void ToggleAerostatButton(AerostatButtonType newType)
    {
        view.ToggleAerostatBind(newType == AerostatButtonType.Bind);
        view.ToggleAerostatUnbind(newType == AerostatButtonType.Unbind);
    }

    public void ToggleParachuteButton(bool status) => view.ToggleParachuteButton(status);

    /// <summary>
    /// Keeps the parachute input and its button in step: false both holds back the input through
    /// IsClosed and reaches the view.
    /// </summary>
    public void InteractParachuteButton(bool status)
    {
        isParachuteHeldBack = !status;
        view.InteractParachuteButton(status);
    }

    /// <summary>
    /// A further hit during the fade starts it again from full, and its own kind, critical or not,
    /// replaces the former one.
    /// </summary>
    public void ActivateHitMark(bool isCritical)
    {
        (hitMarkStatus, critStatus, hitMarkTimer) = (true, isCritical, 0);
        ControlHitMark(1);
    }

    /// <summary>
    /// A click more than 0.75 s after the last goes to the aim assist. A sooner one reloads if it
    /// is less than 100 away: 0.5 s and 40 away reloads, 0.5 s and 150 away does neither. Each
    /// click becomes the one that the next is measured from.
    /// </summary>
    public void OnScreenClick(Vector3 screenPoint)
    {
        if (Clock.Now - lastClickTime > DoubleTapMaxPeriod) aimAssistManager.ClickedOnScreen(screenPoint);
        else if (Vector3.Distance(screenPoint, lastClickPosition) < DoubleTapMaxDistance) OnDoubleTap();
        (lastClickTime, lastClickPosition) = (Clock.Now, screenPoint);
    }

    public void OnDoubleTap() => Reload(force: true);

    /// <summary>
    /// Without force it reloads only an empty magazine, as on opening the panel; a double tap
    /// forces it with rounds left. Nothing happens without a weapon in the slot or during a reload.
    /// </summary>
    public void Reload(bool force)
    {
        if (PlayerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot) is not { } control || control.GetAmmo().IsReloading()) return;
        if (force || control.GetAmmo().GetLoadedAmmo() == 0) control.GetAmmo().StartReloading();
    }

    public void ToggleCrosshair(bool status) => view.ToggleCrosshair(status);

    public void ChangeRightControlPanel(RightControlPanelType type) => view.ChangeRightControlPanel(type);

    public void ToggleWrapUpParachuteButton(bool status) => view.ToggleWrapUpParachuteButton(status);

    public void ToggleSprintButton(bool status) => view.ToggleSprintButton(status);

    public void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string overclockText)
        => view.SetWeaponHeat(value, overclockBorder, overHeated, overclockText);

    public void PointInteractButtonAt(Transform? thing, InteractSprite? own) => view.PointInteractButtonAt(thing, own);

    public void GoToThrowShop()
    {
        // Asked again here, because the shop may have been locked while the offer stood.
        if (shopManager.IsLocked()) return;
        canvasManager.OpenGlobalView(GlobalView.Shop, [(object?)PlayerWeaponManager.GetEquippedWeapon(ShotSlot.Throw) ?? ShopCategory.Grenade]);
    }

    /// <summary>Says that a weapon has to wait until the quest is over. That a vehicle's gun covers his own, one sees.</summary>
    private void TellOfLock(PlayerWeaponEventParameters refused)
    {
        // Whoever only clicks on would hear it at each press.
        if (!PlayerWeaponManager.IsIgnoreInput(refused.Slot)) soundManager.Play(SoundType.Refused, 0);
        // The message is only for the weapon he really holds; if another covers the equipped one,
        // it ends here.
        if (PlayerWeaponManager.GetEquippedWeapon(refused.Slot) != PlayerWeaponManager.GetHeldWeapon(refused.Slot)) return;
        if (refused.Weapon is { } weapon) TellOfTask("Fight/NotNow", localizationManager.Translate(weapon.GetName()));
        else TellOfTask();
    }

    /// <summary>Answers whoever has nothing to throw. The shop is offered, for he may be in the middle of a fight.</summary>
    private void OfferThrowShop()
    {
        soundManager.Play(SoundType.Refused, 0);
        if (shopManager.IsLocked()) return;
        // Withdrawn before the field may be replaced below, or an offer for the former weapon
        // could no longer be reached.
        if (throwShopOffer != null) noticeKey.Withdraw(throwShopOffer);
        string title = (PlayerWeaponManager.GetEquippedWeapon(ShotSlot.Throw) as WeaponInfo)?.TitleKey ?? "Shelf/Grenade";
        // Asked for again it stays the same offer, for which the key need not be read anew.
        if (throwShopOffer?.TitleKey != title) throwShopOffer = new()
        {
            Icon = "grenade",
            TitleKey = title,
            AnswerKey = "Shop",
            Rank = OfferRank.Urgent,
            IsAnswer = true,
            Seconds = OfferSeconds,
            Accept = GoToThrowShop,
        };
        noticeKey.Offer(throwShopOffer);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (hitMarkStatus)
        {
            // Checked before drawing, so that the first frame past 0.5 s still reaches the views,
            // now with a false status. The strength falls from 1 to about 0.74 at 0.1 s, 0.07 at
            // 0.3 s and 0.0006 at 0.5 s.
            hitMarkStatus = hitMarkTimer <= HitMarkFadePeriod;
            ControlHitMark(MathF.Exp(-HitMarkDecay * hitMarkTimer * hitMarkTimer));
            hitMarkTimer += Clock.Delta;
        }
        // Unscaled time keeps the check at one second even when the game's clock is slowed.
        if (IsOpened) updaterVisualThrowLock.ProceedOnFixedUpdate(Clock.UnscaledDelta);
    }

    /// <summary>Shows the mark on every crosshair, of which at most one is on the screen.</summary>
    private void ControlHitMark(float alpha)
    {
        view.ControlHitMark(hitMarkStatus, alpha, critStatus);
        // Gathered at the first use and kept; a vehicle view that joins the scene later isn't
        // among them.
        vehicleViews ??= [.. SceneContext.Instance.GetBeans<IVehicleView>()];
        foreach (var panel in vehicleViews) panel.ControlHitMark(hitMarkStatus, alpha, critStatus);
    }

    private void WeaponChanged(PlayerWeaponEventParameters news)
    {
        if (news.Slot == ShotSlot.Throw) ShowThrowWeapon();
    }

    private void ShowThrowWeapon()
    {
        int count = PlayerWeaponManager.GetEquippedWeaponControl(ShotSlot.Throw)?.GetAmmo().GetTotalAmmo() ?? 0;
        isHaveThrowAmmo = count > 0;
        // No archetype, or one without a name, counts as able to throw, like the two named ones.
        canThrow = slotsManager.GetEquippedArchetype()?.GetName() is null or "Archetype/Default" or "Archetype/HumanMutant";
        view.SetThrowButtonActive(canThrow);
        view.SetThrowWeaponImage(PlayerWeaponManager.GetEquippedWeapon(ShotSlot.Throw) is { } weapon ? PlayerWeaponDisplay.IconOf(weapon) : null);
        view.SetThrowWeaponAmmo(count, isHaveThrowAmmo);
        // With a count of 0 the buy button shows only if he can throw and the shop is open to him.
        view.SetBuyThrowAmmoButtonActive(canThrow && !isHaveThrowAmmo && !shopManager.IsLocked());
    }

    private void UpdateThrowLock() => view.SetThrowButtonLockSpriteActive(PlayerWeaponManager.IsIgnoreInput(ShotSlot.Throw));
}
