/*
 * Runs the hero's shoot channel with fists and a pistol that ChangeWeapon toggles. Input callbacks
 * only store what is held; OnStep reads those flags and decides, while the pistol is in hand, when
 * to finish a reload, start one or fire. Reload and Fire change the pistol's state first and then
 * raise events, so listeners that ask the pistol find the new values. PostResolved has to run
 * before the rest, since it creates both weapons. Timing rests on moments of Clock.Now that are
 * compared in each step, not on counters.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Two fists and one pistol, until there is an armoury.</summary>
[Singleton]
public sealed class FistsAndPistol : Component, IStandIn, IPlayerWeaponManager, IPostResolved
{
    private readonly EventController<PlayerWeaponEvent, PlayerWeaponEventParameters> eventController = new();

    /// <summary>
    /// These parameter objects are reused: ShowShot and ShowHit set them anew before each
    /// EmitEffect.
    /// </summary>
    private readonly ParentedVFXParameters muzzleFire = new();
    private readonly ShotTracerVFXParameters tracer = new(VisualEffectType.LightBulletTracer);
    private readonly SimpleDirectedVFXParameters dust = new(VisualEffectType.HitDust), blood = new(VisualEffectType.HitBlood);

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    private Fists fists = null!;
    private Pistol pistol = null!;
    private bool isPistolInHand;
    private bool isTriggerHeld;
    private bool isAimHeld;
    private bool isReloadHeld;
    /// <summary>
    /// At its initial 0 the first shot needs no wait.
    /// </summary>
    private float delayAimTime;
    /// <summary>
    /// When the weapon last began to come up; a shot has to wait until delayAimTime has passed
    /// since then.
    /// </summary>
    private double raisedSince;
    /// <summary>
    /// The last step in which trigger or aim was held. Negative infinity makes the first pull count
    /// as a fresh raise.
    /// </summary>
    private double loweredAt = double.NegativeInfinity;
    private double nextShot;
    private double reloadedAt;

    EventController<PlayerWeaponEvent, PlayerWeaponEventParameters> IEventController<PlayerWeaponEvent, PlayerWeaponEventParameters>.Events
        => eventController;

    private IPlayerWeapon InHand => isPistolInHand ? pistol : fists;

    /// <summary>
    /// Both weapons are made before the subscriptions, because Change uses the pistol.
    /// </summary>
    public void PostResolved()
    {
        fists = new(databaseManager.GetInfo<WeaponInfo>("Weapon/Melee/Fist"));
        pistol = new(databaseManager.GetInfo<WeaponInfo>("Weapon/Pistol/Pistol9mm"));
        inputManager.SubscribeToInputEvent(InputType.Shoot, value => isTriggerHeld = value == 1, false);
        inputManager.SubscribeToInputEvent(InputType.Aim, value => isAimHeld = value == 1, false);
        inputManager.SubscribeToInputEvent(InputType.Reload, value => isReloadHeld = value == 1, false);
        inputManager.SubscribeToInputEvent(InputType.ChangeWeapon, Change, false);
    }

    public bool IsSlotEquipped(ShotSlot slot) => slot == ShotSlot.Shoot;

    public IPlayerWeapon? GetEquippedWeapon(ShotSlot slot) => slot == ShotSlot.Shoot ? InHand : null;

    /// <summary>
    /// Fists have no control, so callers get null while they are in hand.
    /// </summary>
    public IWeaponTypeControl? GetEquippedWeaponControl(ShotSlot slot) => slot == ShotSlot.Shoot && isPistolInHand ? pistol : null;

    public bool IsSlotShooting(ShotSlot slot) => slot == ShotSlot.Shoot && isTriggerHeld;

    /// <summary>
    /// Narrower than IsSlotShooting, which is also true for a trigger held with bare fists or
    /// during a reload.
    /// </summary>
    public bool IsShooting() => isTriggerHeld && isPistolInHand && !pistol.IsReloading();

    public IWeaponTypeControl? GetLastUsedControl() => pistol;

    public void SetDelayAimTime(float delay) => delayAimTime = delay;

    protected override void OnStep()
    {
        // With fists out a running reload stays open. Its end time still passes, so the clip may
        // be filled in the first step after the pistol returns.
        if (!isPistolInHand) return;
        double now = Clock.Now;
        if (pistol.IsReloading() && now > reloadedAt)
        {
            // Filled before the events and before the checks below, so the same step can already
            // fire.
            pistol.Fill();
            eventController.RaiseEvent<ChangeAmmoCountEvent>(News());
            eventController.RaiseEvent<EndReloadEvent>(News());
        }
        // Once up, the weapon stays up for a moment and can fire at once.
        bool isRaised = isTriggerHeld || isAimHeld;
        // Must come before loweredAt is renewed, or the gap would be 0 and raisedSince would never
        // move. With a delay of 0.5, a pull at 10 fires at 10.5. Let go at 11 and pulled again at
        // 11.3, the gap of 0.3 is too short to count as lowered, so it fires at once; pulled at 12
        // instead, it waits until 12.5.
        if (isRaised && now - loweredAt > delayAimTime) raisedSince = now;
        if (isRaised) loweredAt = now;
        // A full clip ignores the key, so holding it doesn't reload over and over.
        bool wantsReload = isReloadHeld && pistol.GetLoadedAmmo() < pistol.GetCartridgeClipSize();
        // Stands before the shot, so that an empty pistol starts to reload and the next line holds
        // fire. Use relies on this, as it doesn't check for rounds itself.
        if (!pistol.IsReloading() && (wantsReload || pistol.GetLoadedAmmo() == 0)) Reload();
        if (isTriggerHeld && !pistol.IsReloading() && now >= nextShot && now - raisedSince >= delayAimTime) Fire();
    }

    /// <summary>
    /// Reads InHand at the moment of the call, so state has to change before the event is built.
    /// Ammo is the pistol's even when fists are in hand.
    /// </summary>
    private PlayerWeaponEventParameters News() => new() { Slot = ShotSlot.Shoot, Weapon = InHand, Ammo = pistol, Equip = true };

    private void Change(float value)
    {
        // Zero is ignored; other values toggle whatever their sign, since there are just two
        // weapons.
        if (value == 0) return;
        isPistolInHand = !isPistolInHand;
        pistol.IsInHand = isPistolInHand;
        eventController.RaiseEvent<ChangeWeaponEvent>(News());
    }

    private void Reload()
    {
        // Only marks the reload. The loaded count stays as it is until Fill.
        pistol.Empty();
        // The speed is in reloads per unit of clock time: 0.5 takes 2.
        reloadedAt = Clock.Now + 1 / pistol.ReloadSpeed;
        soundManager.Play(SoundType.Reload, playerManager.GetPlayerTransform(), 0);
        eventController.RaiseEvent<StartReloadEvent>(News());
    }

    private void Fire()
    {
        // Counted from this shot and not from the old nextShot, so a pause doesn't save up shots
        // for a burst.
        nextShot = Clock.Now + 1 / pistol.Info.FireRate;
        pistol.Use();
        soundManager.Play(SoundType.PistolShot, playerManager.GetPlayerTransform(), 0);
        eventController.RaiseEvent<ChangeAmmoCountEvent>(News());
        var focus = cameraManager.GetCameraFocus(pistol.Info.MaxRange * 4);
        var ray = cameraManager.GetShootRay();
        // A shot into the open ends 100 units along the ray, so that the tracer and the attack
        // event still have an end point.
        var end = focus.GotObject ? focus.RayHit.Point : ray.Origin + ray.Direction * 100;
        // An id of -1 means that nobody is there to take damage; the push and the impact effect
        // below don't depend on it.
        if (focus.HittedId != -1)
        {
            universalDialer.Dial<IHitReceiverManager>(focus.HittedId).Hit(new()
            {
                OwnerId = focus.HittedId,
                OtherId = playerManager.GetPlayerID(),
                Damage = pistol.Damage,
                EquilibriumDamage = pistol.EquilibriumDamage,
                DamageType = DamageType.Bullet,
                HitPos = end,
                HitDir = ray.Direction,
            });
        }
        // Colliders without a body are passed over by the null checks.
        focus.ObjectCollider?.Body?.PushAt(ray.Direction * 40, end, Engine.Physics.ForceMode.Impulse);
        if (focus.GotObject) ShowHit(focus, end);
        // Without a muzzle the flash and tracer are left out, but the shot has counted all the
        // same.
        if (playerManager.GetCurrentPlayerPresenter().GetMuzzleTransform() is { } muzzle) ShowShot(muzzle, end);
        World.Animation.Attention.Draw(Transform.Position, loudness: 100);
        eventController.RaiseEvent<PlayerAttackEvent>(News() with { HitPosition = end });
    }

    private void ShowShot(Transform muzzle, Vector3 end)
    {
        // The shot is aimed from the camera but drawn from the muzzle, so direction and length are
        // worked out anew.
        var way = end - muzzle.Position;
        muzzleFire.Set(VisualEffectType.MuzzleFireBulletSmall, muzzle);
        vfxManager.EmitEffect(muzzleFire);
        tracer.Set(muzzle.Position, way.Unit(), way.Length(), muzzle, -1);
        vfxManager.EmitEffect(tracer);
    }

    private void ShowHit(CameraRayResult focus, Vector3 end)
    {
        // Tests for an id alone, as the damage in Fire does: whatever can be dialed bleeds, the
        // rest gives dust.
        bool isAlive = focus.HittedId != -1;
        soundManager.Play(isAlive ? SoundType.BulletOnBody : SoundType.BulletOnStone, end, 0);
        var hit = isAlive ? blood : dust;
        hit.Set(end, focus.RayHit.Normal);
        vfxManager.EmitEffect(hit);
    }

    /// <summary>
    /// Holds only data for whoever animates and strikes the blows; OnStep does nothing while it is
    /// in hand.
    /// </summary>
    private sealed class Fists(WeaponInfo info) : IPlayerWeapon, IMeleeWeapon
    {
        public WeaponType WeaponType => WeaponType.Melee;
        public float Damage => info.Damage;
        public float EquilibriumDamage => info.EquilibriumDamage;
        public DamageType DmgType => info.DamageType;
        public bool IsHideDuringRunning => false;
        public Template? GameplayModel => null;
        public ShopCategory ShopCategory => ShopCategory.Melee;
        public string WeaponAbility => "None";

        /// <summary>
        /// Made once, so callers share this array. PunchRight keeps the default bone and shift.
        /// </summary>
        public MeleeFightMoveInfo[] Moves { get; } =
        [
            new() { HitAnimation = "PunchLeft", AttackBone = Engine.Animation.HumanBone.LeftHand },
            new() { HitAnimation = "PunchRight" },
            new() { HitAnimation = "Kick", AttackBone = Engine.Animation.HumanBone.RightFoot, MoveShift = 1.3f },
        ];

        public bool HasRange() => false;
    }

    /// <summary>
    /// Weapon, ammo and control in one object, so GetAmmo and GetResultingWeapon return itself. It
    /// keeps the rounds and the reload flag, while the owner keeps all timing.
    /// </summary>
    private sealed class Pistol(WeaponInfo info) : IPlayerWeapon, IRangeWeapon, IWeaponAmmo, IWeaponTypeControl
    {
        /// <summary>
        /// Starts with a full clip, so the first draw needs no reload.
        /// </summary>
        private int loaded = info.CartridgeClipSize;
        private bool isReloading;

        public WeaponInfo Info => info;
        public bool IsInHand { get; set; }
        public WeaponType WeaponType => WeaponType.Range;
        public float Damage => info.Damage;
        public float EquilibriumDamage => info.EquilibriumDamage;
        public DamageType DmgType => info.DamageType;
        public bool IsHideDuringRunning => false;
        public ShopCategory ShopCategory => ShopCategory.Pistols;
        public string WeaponAbility => "None";
        public bool SkipAim => false;
        public string? ReloadAnimation => null;
        public float ReloadSpeed => info.ReloadSpeed;
        public float ThrowUpDelay => 0.3f;
        public bool IsConsumableWeapon => false;
        public WeaponIKSettings WeaponIKSettings { get; } = new() { IKRecoilShift = 0.03f, IKRecoilLift = 4 };

        public Template? GameplayModel { get; } = WeaponModels.Get("pistol_p20");

        public bool HasRange() => true;

        public int GetLoadedAmmo() => loaded;

        /// <summary>
        /// The reserve is endless: Fill takes nothing from it.
        /// </summary>
        public int GetTotalAmmo() => int.MaxValue;

        public int GetCartridgeClipSize() => info.CartridgeClipSize;

        public bool IsReloading() => isReloading;

        public IWeapon GetResultingWeapon() => this;

        public IWeaponAmmo GetAmmo() => this;

        public bool IsShow() => IsInHand;

        public void Use() => loaded--;

        public void Empty() => isReloading = true;

        /// <summary>
        /// Sets the full clip size whatever was left, and ends the reload in the same go.
        /// </summary>
        public void Fill() => (loaded, isReloading) = (info.CartridgeClipSize, false);
    }
}
