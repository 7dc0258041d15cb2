using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon.Controls;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Weapon;

/// <summary>
/// Owns the hero's weapons: the list that he switches through, and a stack of controls for each fire channel. It buffers the fire input and passes it
/// to the uppermost control in the next physics step.
/// </summary>
public sealed class PlayerWeaponManager : Component, IPlayerWeaponManager, IPostResolved
{
    private const float CrosshairScatterMultiplier = 4;

    private const string HeldWeaponKey = "HeldWeapon";

    /// <summary>Seconds after a throw in which the guns do not answer, and after which the gun comes back into the hand by itself.</summary>
    private const float DelayAfterThrowAttackInput = 0.3f, FollowThroughTime = 0.42f;

    /// <summary>Metres within which he strikes an attacker for whom he has no rounds left.</summary>
    private const float ArmsLength = 3.5f;

    /// <summary>Seconds after the last shot in which the hero is on his guard.</summary>
    private const float AlertTime = 3;

    private readonly EventController<PlayerWeaponEvent, PlayerWeaponEventParameters> eventController = new();
    private readonly FireChannel[] channels = [new(ShotSlot.Shoot), new(ShotSlot.Fire), new(ShotSlot.Throw)];
    private readonly List<WeaponInfo> weapons = [];

    /// <summary>Controls that were put away while their projectiles still fly.</summary>
    private readonly List<IWeaponTypeControl> waitForFinishControls = [];

    /// <summary>A copy of all stacks, which a shot may change while they are walked.</summary>
    private readonly List<IWeaponTypeControl> stepped = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IAttackers[] attackers = null!;
    private SpareGun spareGun = null!;
    private ActorInputs? inputs;
    private IWeaponModifier? modifier;
    private IWeaponTypeControl? lastUsedControl;
    private double lastThrowInputTime = double.NegativeInfinity;
    private bool hasStarted;
    private float lastScatterValue;
    private float delayAimTime, delayOnAlert;

    /// <summary>The time at which the gun is up, or was.</summary>
    private double raisedAt;
    private double lastRaisedTime = double.NegativeInfinity;
    private double lastShotTime = double.NegativeInfinity;

    public required WeaponConfig Config { get; init; }

    /// <summary>The weapons that the hero always has.</summary>
    public string[] DefaultWeaponNames { get; init; } = ["Weapon/Melee/Fist"];

    EventController<PlayerWeaponEvent, PlayerWeaponEventParameters> IEventController<PlayerWeaponEvent, PlayerWeaponEventParameters>.Events
        => eventController;

    /// <summary>The hero's body. The first weapons are equipped before any control mode runs.</summary>
    private IPlayerActor? Actor => hasStarted ? currentActorProcessor.GetCurrentActor() : null;

    private FireChannel this[ShotSlot slot] => channels[(int)slot];

    public void PostResolved()
    {
        spareGun = context.InjectDependenciesTo(new SpareGun());
        slotsManager.AddListener<SlotsEquipmentEvent>(OnEquipmentChange, EventContextType.Scene);
        Listen();
        foreach (string name in DefaultWeaponNames) Add(databaseManager.GetInfo<WeaponInfo>(name));
        var equipped = new List<IInfo>();
        slotsManager.GetAllEquippedItems(equipped);
        foreach (var weapon in equipped.OfType<WeaponInfo>()) Add(weapon);

        World.Preload.Models(ProjectileTemplates.Models);
        if (GetWeapons(ShotSlot.Throw, _ => true) is [var grenade, ..]) Equip(grenade, ShotSlot.Throw);
        // In the next place he still has in his hand what he had there.
        string held = preferenceManager.LoadValue(HeldWeaponKey, "");
        var shooting = GetWeapons(ShotSlot.Shoot, _ => true);
        if ((shooting.Find(weapon => weapon.GetName() == held) ?? shooting.MinBy(weapon => weapon.WeaponType)) is { } first) Equip(first, ShotSlot.Shoot);
    }

    // The list of weapons.

    public void Add(WeaponInfo weapon)
    {
        if (weapons.Contains(weapon)) return;
        weapons.Add(weapon);
        if (weapon.Model != "") World.Preload.Models([WeaponModels.PathOf(weapon.Model)]);
    }

    public List<WeaponInfo> GetWeapons(ShotSlot slot, Predicate<WeaponInfo> predicate)
        => weapons.FindAll(weapon => this[slot].Accepts(weapon.WeaponType) && predicate(weapon));

    public bool Carries(ShotSlot slot, Predicate<WeaponInfo> predicate)
    {
        foreach (var weapon in weapons)
            if (this[slot].Accepts(weapon.WeaponType) && predicate(weapon)) return true;
        return false;
    }

    public void RemoveWeapons(ShotSlot slot, Predicate<WeaponInfo> predicate)
    {
        weapons.RemoveAll(weapon => this[slot].Accepts(weapon.WeaponType) && predicate(weapon));
        Lose(this[slot], predicate);
    }

    public void SwitchWeapon(ShotSlot slot, bool forward)
    {
        if (IsSwitchLock(slot))
        {
            if (FindNext(this[slot], forward) is { } wanted && wanted != GetHeldWeapon(slot)) Refuse(wanted, slot);
            return;
        }
        TakeNext(this[slot], forward);
        this[slot].Repeat();
    }

    // The stacks.

    public void Equip(WeaponInfo weapon, ShotSlot slot, bool cover = false)
    {
        if (Create(weapon) is not { } control) return;
        var channel = this[slot];
        if (channel.Hand is { } old)
        {
            old.Release();
            if (cover) old.SetActive(false);
            else Remove(channel, old);
        }
        channel.Controls.Add(control);
        control.Equip(slot, null, isAimed: true);
        if (channel.Mounted != null) control.SetActive(false);
        else Announce(channel);
        if (Actor?.IsPlayerVehicleDrive() == true) return;
        if (weapon is RangeWeaponInfo) preferenceManager.SaveValue(WeaponInfo.EquippedRatingKey, weapon.WeaponRating);
        if (slot == ShotSlot.Shoot && !cover) preferenceManager.SaveValue(HeldWeaponKey, weapon.GetName());
    }

    public void Unequip(ShotSlot slot)
    {
        var channel = this[slot];
        if (channel.Hand is not { } old) return;
        old.Release();
        Remove(channel, old);
        if (channel.Hand == null) TakeNext(channel, forward: true);
        else if (channel.Mounted == null) Uncover(channel);
    }

    public void Mount(WeaponInfo gun, ShotSlot slot, IReadOnlyList<Transform> muzzles, bool isAimed)
    {
        if (Create(gun) is not { } control) return;
        Unmount(slot);
        var channel = this[slot];
        channel.Hand?.Release();
        channel.Hand?.SetActive(false);
        channel.Mounted = control;
        control.Equip(slot, muzzles, isAimed);
        Announce(channel);
    }

    public void Unmount(ShotSlot slot)
    {
        var channel = this[slot];
        if (channel.Mounted is not { } gun) return;
        gun.Release();
        Remove(channel, gun);
        if (channel.Hand != null) Uncover(channel);
    }

    public WeaponInfo? GetEquippedWeapon(ShotSlot slot) => this[slot].Top?.GetRangeWeaponConfig();

    public WeaponInfo? GetHeldWeapon(ShotSlot slot) => this[slot].Hand?.GetRangeWeaponConfig();

    public IWeaponTypeControl? GetEquippedWeaponControl(ShotSlot slot) => this[slot].Top;

    public IWeaponTypeControl? GetLastUsedControl() => lastUsedControl;

    public bool IsSlotEquipped(ShotSlot slot) => this[slot].Top != null;

    public void SetModifier(IWeaponModifier? modifier)
    {
        this.modifier = modifier;
        foreach (var channel in channels)
        {
            channel.Mounted?.SetModifier(modifier);
            foreach (var control in channel.Controls) control.SetModifier(modifier);
        }
    }

    // Switches.

    public bool IsSwitchLock(ShotSlot slot) => this[slot].IsSwitchLocked || this[slot].Mounted != null;

    public void SetLockSwitch(bool isLocked, ShotSlot slot) => this[slot].IsSwitchLocked = isLocked;

    public void Refuse(WeaponInfo? wanted, ShotSlot slot) => eventController.RaiseEvent<WeaponRefusedEvent>(new() { Slot = slot, Weapon = wanted });

    public bool IsDry(WeaponInfo weapon) => spareGun.IsDry(weapon);

    public bool IsInfinityAmmo(ShotSlot slot) => this[slot].HasInfinityAmmo;

    public void SetInfinityAmmo(bool value, ShotSlot slot)
    {
        if (this[slot].HasInfinityAmmo == value) return;
        this[slot].HasInfinityAmmo = value;
        (this[slot].Top as WeaponTypeControl)?.LoadAmmo();
    }

    public void SetAllInfinityAmmo(bool value)
    {
        foreach (var channel in channels) SetInfinityAmmo(value, channel.Slot);
    }

    public bool IsIgnoreInput(ShotSlot slot) => this[slot].IgnoresInput;

    public void SetIgnoreInput(ShotSlot slot, bool value)
    {
        (this[slot].IgnoresInput, this[slot].WaitsUntil) = (value, null);
        if (!value) return;
        this[slot].Top?.Release();
        this[slot].Latch(false);
    }

    // Triggers and aim.

    public bool IsTriggerHeld(ShotSlot slot) => this[slot].IsPressed;

    public bool IsSlotShooting(ShotSlot slot) => this[slot].Top?.IsNeedShot() == true;

    public bool IsShooting() => IsSlotShooting(ShotSlot.Shoot) || IsSlotShooting(ShotSlot.Fire) || IsSlotShooting(ShotSlot.Throw);

    public bool IsAiming() => lastUsedControl?.IsAiming() == true;

    public void SetDelayAimTime(float delay, float delayOnAlert) => (delayAimTime, this.delayOnAlert) = (delay, MathF.Min(delay, delayOnAlert));

    public float GetRemainingAimTime() => IsStillRaised() ? (float)Math.Max(0, raisedAt - Clock.Now) : GetRaiseTime();

    public bool IsOnGuard => Clock.Now - lastShotTime <= AlertTime;

    public bool HasHeavyArm => delayAimTime >= SlowArm.Slow;

    public float GetRaiseTime() => IsOnGuard ? delayOnAlert : delayAimTime;

    // Steps and frames.

    protected override void OnStart() => hasStarted = true;

    protected override void OnStep()
    {
        // Input first, so that a shot falls in the step that follows its click.
        foreach (var channel in channels)
        {
            TakeEarlyPress(channel);
            HandOverInput(channel);
        }
        WatchRaising();
        foreach (var control in CopyStacks()) control.FixedUpdateProcess();
        for (int i = waitForFinishControls.Count - 1; i >= 0; i--)
        {
            var control = waitForFinishControls[i];
            control.FixedUpdateProcess();
            if (control.IsHaveActivity()) continue;
            waitForFinishControls.Remove(control);
            control.Unequip();
        }
        PutGrenadeAway();
    }

    protected override void OnFrame()
    {
        // A menu lets go of all keys, which is no wish to throw.
        if (Clock.Delta == 0) this[ShotSlot.Throw].Top?.Release();
        if (this[ShotSlot.Shoot].Top is not MeleeWeaponTypeControl)
        {
            var control = this[ShotSlot.Shoot].Top;
            ShowScatter(control?.GetResultingWeapon() is IBallistics gun ? ShotUtils.GetScatterValue(gun, control.TimeSinceLastShot()) : 0);
        }
        foreach (var control in CopyStacks()) control.UpdateProcess();
    }

    protected override void OnDestroy() => inputs?.StopListening();

    private void Listen()
    {
        inputs = new(inputManager);
        inputs.FollowButton(InputType.Aim);
        inputs.OnPress(InputType.Reload, Reload);
        inputs.OnChange(InputType.Shoot, value => Latch(ShotSlot.Shoot, value > 0));
        inputs.OnChange(InputType.Fire2, value => Latch(ShotSlot.Fire, value > 0));
        inputs.OnChange(InputType.Throw, value => Latch(ShotSlot.Throw, value > 0));
        inputs.OnChange(InputType.ChangeWeapon, value =>
        {
            // The wheel belongs to the picture while he holds the selfie stick.
            if (Numbers.Approximately(MathF.Abs(value), 1) && Actor is not ISelfieStickPlayerActor) SwitchWeapon(ShotSlot.Shoot, forward: value > 0);
        });
    }

    private IWeaponTypeControl? Create(WeaponInfo weapon)
    {
        if (weapon is MeleeWeaponInfo melee) return context.InjectDependenciesTo(new MeleeWeaponTypeControl(melee));
        WeaponTypeControl? control = weapon.WeaponType switch
        {
            WeaponType.Range or WeaponType.LaserVision or WeaponType.AbilityWeapon or WeaponType.StaminaRanged => new RangeWeaponTypeControl(),
            WeaponType.Projectile or WeaponType.StaminaProjectile => new ProjectileWeaponControl(),
            WeaponType.Thrower => new ThrowerWeaponControl(),
            WeaponType.Kinetic => new KineticWeaponControl(),
            WeaponType.Grenade => new GrenadeWeaponControl(),
            _ => null,
        };
        if (control == null) return null;
        context.InjectDependenciesTo(control).Init((RangeWeaponInfo)weapon, World, Config, eventController);
        control.SetModifier(modifier);
        return control;
    }

    private void Remove(FireChannel channel, IWeaponTypeControl control)
    {
        if (!channel.Controls.Remove(control)) channel.Mounted = null;
        if (lastUsedControl == control) lastUsedControl = null;
        if (control.IsHaveActivity())
        {
            control.SetActive(false);
            waitForFinishControls.Add(control);
        }
        else control.Unequip();
        RaiseChange(channel.Slot, control, isEquipped: false);
    }

    /// <summary>Takes away the weapons that the hero no longer has, also those that something covers.</summary>
    private void Lose(FireChannel channel, Predicate<WeaponInfo> isLost)
    {
        for (int i = channel.Controls.Count - 1; i >= 0; i--)
        {
            var control = channel.Controls[i];
            if (!isLost(control.GetRangeWeaponConfig())) continue;
            if (control == channel.Hand) Unequip(channel.Slot);
            else Remove(channel, control);
        }
    }

    private void TakeNext(FireChannel channel, bool forward)
    {
        if (FindNext(channel, forward) is not { } next) return;
        Equip(next, channel.Slot);
        shopManager.SetCurrentWeaponName(channel.IsSwitchLocked ? "" : next.GetName());
    }

    private WeaponInfo? FindNext(FireChannel channel, bool forward)
    {
        var held = channel.Hand?.GetRangeWeaponConfig();
        var driver = channel.Mounted == null && Actor?.IsPlayerVehicleDrive() == true ? Actor : null;
        // Whoever loses his only pistol at the wheel is left with his fists.
        var candidates = GetWeapons(channel.Slot, weapon => driver?.IsCanEquip(weapon) != false || (held == null && weapon.WeaponSlot == WeaponSlot.Fist));
        if (candidates.Count == 0) return null;
        candidates = [.. candidates.OrderBy(weapon => Array.IndexOf(WeaponSlots.Round, weapon.WeaponSlot))];
        int index = held == null ? -1 : candidates.IndexOf(held);
        return candidates[forward ? (index + 1) % candidates.Count : index > 0 ? index - 1 : candidates.Count - 1];
    }

    private void Uncover(FireChannel channel)
    {
        channel.Hand!.SetActive(true);
        Announce(channel);
    }

    /// <summary>Tells that a channel has another uppermost control.</summary>
    private void Announce(FireChannel channel)
    {
        if (channel.Slot == ShotSlot.Shoot) PassHandTo(channel.Top!);
        ShowScatter(0);
        RaiseChange(channel.Slot, channel.Top!, isEquipped: true);
    }

    private void RaiseChange(ShotSlot slot, IWeaponTypeControl control, bool isEquipped) => eventController.RaiseEvent<ChangeWeaponEvent>(
        new() { Slot = slot, Weapon = control.GetResultingWeapon(), Ammo = control.GetAmmo(), Equip = isEquipped });

    private void OnEquipmentChange(SlotsEquipmentEventParameters change)
    {
        if (change is not { EquipmentType: EquipmentType.Weapon, Item: WeaponInfo weapon }) return;
        if (weapon is IGadgetWeapon gadget) Wear(gadget, change.Equip);
        if (change.Equip)
        {
            var channel = ChannelOf(weapon.WeaponType);
            Add(weapon);
            // Whoever changes his form as a giant has nothing in his hands yet.
            bool isAllowed = channel.Mounted != null || Actor?.IsCanEquip(weapon) != false || (channel.Hand == null && weapon.WeaponSlot == WeaponSlot.Fist);
            // A robot begins with a gun that he can fire at whoever stands beside him.
            bool isSpare = channel.Hand != null && slotsManager.GetEquippedArchetype().OverrideWeapon
                && (weapon.WeaponSlot == WeaponSlot.Launcher || IsDry(weapon));
            if (!channel.IsSwitchLocked && isAllowed && !isSpare) Equip(weapon, channel.Slot);
            return;
        }
        weapons.Remove(weapon);
        foreach (var channel in channels) Lose(channel, weapon.Equals);
    }

    private void Wear(IGadgetWeapon gadget, bool isEquipped)
    {
        if (!gadget.GetGadgetClothesName(out string clothes) || slotsManager.IsItemEquipped(clothes) == isEquipped) return;
        if (isEquipped) slotsManager.EquipItem(clothes);
        else slotsManager.UnequipItem(clothes);
    }

    private FireChannel ChannelOf(WeaponType kind) => Array.Find(channels, channel => channel.Accepts(kind))
        ?? throw new InvalidOperationException($"No suitable slot for equip weapon with type {kind}");

    /// <summary>
    /// Takes a change of the key. Only presses are filtered, since a release that got lost would leave the weapon firing. One that comes too early counts
    /// later: for as long as the key is held, and like any <see cref="EarlyPress"/>.
    /// </summary>
    private void Latch(ShotSlot slot, bool isPressed)
    {
        var channel = this[slot];
        if (isPressed && !AcceptsPress(slot))
        {
            channel.WaitsUntil = channel.IgnoresInput ? null : double.PositiveInfinity;
            if (channel.IgnoresInput) Refuse(GetHeldWeapon(slot), slot);
            return;
        }
        // A tap, unless a press that counts at once takes its place.
        if (channel.WaitsUntil != null) channel.WaitsUntil = isPressed ? null : Clock.Now + EarlyPress.Seconds;
        if (isPressed == channel.IsPressed) return;
        channel.Latch(isPressed);
        if (slot == ShotSlot.Throw) lastThrowInputTime = Clock.Now;
    }

    private void TakeEarlyPress(FireChannel channel)
    {
        if (channel.WaitsUntil is not { } until) return;
        if (Clock.Now > until) channel.WaitsUntil = null;
        if (Clock.Now > until || !AcceptsPress(channel.Slot)) return;
        channel.WaitsUntil = null;
        Latch(channel.Slot, true);
        if (double.IsFinite(until)) Latch(channel.Slot, false);
    }

    private bool AcceptsPress(ShotSlot slot)
    {
        if (this[slot].IgnoresInput) return false;
        if (slot != ShotSlot.Throw) return Clock.Now - lastThrowInputTime >= DelayAfterThrowAttackInput && !IsSlotShooting(ShotSlot.Throw);
        bool hasGrenade = this[slot].Top?.GetAmmo().GetTotalAmmo() > 0;
        return hasGrenade && !IsAiming() && !IsSlotShooting(ShotSlot.Shoot) && !IsSlotShooting(ShotSlot.Fire);
    }

    private void HandOverInput(FireChannel channel)
    {
        while (channel.TryTakeChange(out bool isPressed))
        {
            if (isPressed && channel.Slot == ShotSlot.Shoot) LeaveDryGun(channel);
            if (channel.Top is not { } control) continue;
            if (isPressed) TakeInHand(control);
            control.InputChanged(isPressed);
            if (!isPressed && channel.Slot == ShotSlot.Shoot) ReplaceDryGun(channel);
        }
    }

    /// <summary>Draws another gun once the player lets go of one that has no rounds left at all.</summary>
    private void ReplaceDryGun(FireChannel channel)
    {
        if (Actor is not { } actor || !HoldsDryGun(channel)) return;
        if (spareGun.FindAmong(GetWeapons(channel.Slot, actor.IsCanEquip)) is { } next) Equip(next, channel.Slot);
        else spareGun.Fetch(actor);
    }

    /// <summary>Strikes with the best that he has for blows, if he pulls the trigger of a gun without rounds at somebody who attacks him from near.</summary>
    private void LeaveDryGun(FireChannel channel)
    {
        if (Actor is not { } actor || actor.IsPlayerVehicleDrive() || !HoldsDryGun(channel)) return;
        if (!IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), playerManager.GetPlayerPosition(), ArmsLength)) return;
        var best = GetWeapons(channel.Slot, weapon => weapon is MeleeWeaponInfo && actor.IsCanEquip(weapon)).MaxBy(static weapon => weapon.Damage);
        if (best != null) Equip(best, channel.Slot);
    }

    private bool HoldsDryGun(FireChannel channel)
        => channel.Hand is { } hand && !IsSwitchLock(channel.Slot) && !channel.HasInfinityAmmo && spareGun.IsDry(hand.GetRangeWeaponConfig());

    private void TakeInHand(IWeaponTypeControl control)
    {
        PassHandTo(control);
        // A blade strikes with its own point, so it has to be in the hand first.
        playerManager.ChangeWeapon(control.GetRangeWeaponConfig());
        Actor?.ApplyWeapon(control.GetResultingWeapon());
    }

    /// <summary>
    /// Gives the hand to a channel. Grenade and gun share it: the one that leaves it has no muzzle any more, and lets go of its trigger.
    /// </summary>
    private void PassHandTo(IWeaponTypeControl control)
    {
        var grenade = this[ShotSlot.Throw].Top;
        if (control != grenade) grenade?.Release();
        else this[ShotSlot.Shoot].Top?.Release();
        lastUsedControl = control;
    }

    private void PutGrenadeAway()
    {
        var grenades = this[ShotSlot.Throw];
        if (lastUsedControl != null && lastUsedControl != grenades.Top) return;
        if (grenades.IsPressed || Clock.Now - lastThrowInputTime < FollowThroughTime) return;
        if (this[ShotSlot.Shoot].Top is { } gun) TakeInHand(gun);
    }

    private void Reload()
    {
        if (!IsIgnoreInput(ShotSlot.Shoot) && currentActorProcessor.CurrentActorCanShoot()) this[ShotSlot.Shoot].Top?.GetAmmo().StartReloading();
    }

    /// <summary>Watches the aim key and the triggers, which raise the weapon. Once up, it stays up for as long as raising it takes.</summary>
    private void WatchRaising()
    {
        bool isShooting = IsSlotShooting(ShotSlot.Shoot) || IsSlotShooting(ShotSlot.Fire);
        if (!inputs!.IsHeld(InputType.Aim) && !IsAiming() && !isShooting) return;
        if (!IsStillRaised()) raisedAt = Clock.Now + GetRaiseTime();
        lastRaisedTime = Clock.Now;
        if (isShooting) lastShotTime = Clock.Now;
    }

    private bool IsStillRaised() => Clock.Now - lastRaisedTime <= delayAimTime;

    private List<IWeaponTypeControl> CopyStacks()
    {
        stepped.Clear();
        foreach (var channel in channels)
        {
            if (channel.Mounted != null) stepped.Add(channel.Mounted);
            for (int i = channel.Controls.Count - 1; i >= 0; i--) stepped.Add(channel.Controls[i]);
        }
        return stepped;
    }

    private void ShowScatter(float value)
    {
        if (Numbers.Approximately(value, lastScatterValue)) return;
        lastScatterValue = value;
        defaultUIController.SetCrosshairScatter(value * CrosshairScatterMultiplier);
    }
}
