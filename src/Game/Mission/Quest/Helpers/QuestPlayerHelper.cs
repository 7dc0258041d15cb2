using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Displays;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>A quest's changes to the hero: lent weapons, and restrictions until its end.</summary>
internal sealed class QuestPlayerHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    private const float CleaningRadiusForPlayerTeleportation = 2;

    /// <summary>Degrees by which something may be beside his view and still be before him.</summary>
    private const float BeforeHim = 20;

    /// <summary>Metres above his feet, and below them to the ground on which he still stands.</summary>
    private const float Knee = 0.5f, Footing = 0.3f;

    /// <summary>Metres from which on he no longer sees where he was, and seconds of play for which he has just arrived.</summary>
    private const float LongWay = 60, ArrivalSeconds = 1;

    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly Dictionary<WeaponInfo, ShotSlot> lentWeapons = [];

    /// <summary>Weapons that the quest has put into his hand last.</summary>
    private readonly Dictionary<ShotSlot, WeaponInfo> handedWeapons = [];

    /// <summary>Each fire channel as it was before the quest first changed it.</summary>
    private readonly Dictionary<ShotSlot, ChannelState> before = [];

    private readonly HashSet<AbilityInfo> lentAbilities = [];

    private readonly HashSet<ShotSlot> silencedSlots = [];
    private readonly HashSet<CameraEffectType> cameraEffects = [];
    private readonly HashSet<string> priorityItems = [];
    private double arrivedAt = double.NegativeInfinity;
    private bool isFreezeHpPoints, isFreezeStaminaPoints, isShopLocked;

    private readonly record struct ChannelState(bool HasInfinityAmmo, WeaponInfo? Weapon);

    /// <summary>False keeps the hero's vehicle from accelerating.</summary>
    public bool IsCarAccelerationAllowed { get; set; } = true;

    /// <summary>False keeps him from getting into vehicles.</summary>
    public bool IsInteractButtonAllowed { get; set; } = true;

    /// <summary>Whether a menu has just brought him here from another part of the city.</summary>
    public bool HasJustArrived => World.Clock.Now - arrivedAt < ArrivalSeconds;

    /// <summary>Whether his vehicle is stuck, whatever he tries.</summary>
    public bool IsWedged => currentActorProcessor.GetCurrentActor() is WheeledActor { IsWedged: true };

    /// <summary>Whether he is in the air and about to come down, or lies where he has been knocked down. Who hovers, climbs, swims or drives is not.</summary>
    public bool IsInFlight => currentActorProcessor.GetCurrentActor() switch
    {
        IRagdollPlayerActor => true,
        IDefaultPlayerActor or IRopeFlyActor or IFreeFallPlayerActor or IParachutePlayerActor or IImpactLandingPlayerActor
            => !World.Physics.Ray(playerManager.GetPlayerPosition() + Vector3.UnitY * Knee, -Vector3.UnitY, Knee + Footing,
                new(playerManager.GetGroundedLayerMask(), Except: playerManager.GetPlayerTransform().Object)).Found,
        _ => false,
    };

    /// <summary>Brakes for him, or leaves that to him again.</summary>
    /// <returns>Whether he drives and his vehicle still rolls, floats or walks on.</returns>
    public bool DrawUp(bool brakes)
    {
        if (currentActorProcessor.GetCurrentActor() is not DrivingActor driver) return false;
        driver.DrawsUp = brakes;
        return driver.IsRolling;
    }

    /// <summary>Lends the hero a weapon. Grenades wait until the quest is over.</summary>
    /// <param name="autoEquip">Puts it into his hand; else it is one of those that he can switch to.</param>
    public void EquipQuestWeapon(Key<WeaponInfo> nameWeapon, ShotSlot slot, bool infinityAmmo, bool lockSwitch, bool autoEquip)
    {
        var weapon = databaseManager.GetInfo(nameWeapon);
        if (!playerWeaponManager.Carries(slot, weapon.Equals) && lentWeapons.TryAdd(weapon, slot))
            Tell(infinityAmmo && weapon.HasRange() ? "Fight/Lent" : "Fight/LentTool", weapon);
        Override(slot, infinityAmmo, lockSwitch);
        playerWeaponManager.Add(weapon);
        if (autoEquip) Hand(weapon, slot);
        ToggleShootSlot(ShotSlot.Throw, locked: true);
    }

    /// <summary>Puts one of the hero's own weapons of the kind that the quest asks for into his hand.</summary>
    public void EquipConcreteTypeWeapon(ShotSlot shotSlot, bool infinityAmmo, bool lockSwitch)
    {
        var wanted = questDataAdapter.GetQuestInfo().WeaponTypeRequirement;
        var fitting = playerWeaponManager.GetWeapons(shotSlot, weapon => weapon.ShopCategory == wanted);
        Override(shotSlot, infinityAmmo, lockSwitch);
        if (fitting.Count > 0 && fitting[0] != playerWeaponManager.GetHeldWeapon(shotSlot)) Hand(fitting[0], shotSlot);
        ToggleShootSlot(ShotSlot.Throw, locked: true);
    }

    /// <summary>Takes a lent weapon back before the quest ends. The hero holds again what he held before.</summary>
    public void UnequipQuestWeapon(ShotSlot slot)
    {
        if (!before.Remove(slot, out var state)) return;
        playerWeaponManager.SetInfinityAmmo(state.HasInfinityAmmo, slot);
        playerWeaponManager.SetLockSwitch(false, slot);
        if (playerWeaponManager.GetHeldWeapon(slot) is { } held && (lentWeapons.ContainsKey(held) || held == handedWeapons.GetValueOrDefault(slot)))
        {
            if (state.Weapon != null && playerWeaponManager.Carries(slot, state.Weapon.Equals)) playerWeaponManager.Equip(state.Weapon, slot);
            else playerWeaponManager.Unequip(slot);
        }
        foreach (var (weapon, _) in lentWeapons.Where(lent => lent.Value == slot).ToArray())
        {
            // One that he has bought meanwhile is his own.
            if (!slotsManager.IsItemEquipped(weapon.GetName()))
            {
                playerWeaponManager.RemoveWeapons(slot, weapon.Equals);
                Tell("Fight/LentBack", weapon);
            }
            lentWeapons.Remove(weapon);
        }
        handedWeapons.Remove(slot);
    }

    /// <summary>Puts an ability on until the end of the quest.</summary>
    public void LendAbility(Key<AbilityInfo> name)
    {
        if (slotsManager.IsItemEquipped(name.Name)) return;
        var ability = databaseManager.GetInfo(name);
        lentAbilities.Add(ability);
        slotsManager.LendAbility(ability);
    }

    /// <summary>Lets a fire channel ignore its key.</summary>
    public void ToggleShootSlot(ShotSlot shotSlot, bool locked)
    {
        if (locked ? silencedSlots.Add(shotSlot) : silencedSlots.Remove(shotSlot)) playerWeaponManager.SetIgnoreInput(shotSlot, locked);
    }

    public bool IsQuestWeapon(string weapon) => lentWeapons.Keys.Any(lent => lent.GetName() == weapon);

    /// <summary>False where his control mode refuses.</summary>
    public bool TeleportPlayer(Standpoint point, bool isForceTeleport)
    {
        Helpers.SpawnCleaner.Clear(point.Position, CleaningRadiusForPlayerTeleportation);
        return playerManager.TeleportPlayer(point.Position, point.Rotation, isForceTeleport, 0);
    }

    /// <summary>Teleports him on foot: he leaves his vehicle behind, or changes back if he is one. False where his control mode refuses.</summary>
    public bool TeleportOnFoot(Standpoint point)
    {
        (currentActorProcessor.GetCurrentActor() as IAvailableToDefaultActor)?.SetupDefaultActor();
        bool isFar = Vector3.Distance(point.Position, playerManager.GetPlayerPosition()) > LongWay;
        if (!TeleportPlayer(point, isForceTeleport: false)) return false;
        if (isFar) arrivedAt = World.Clock.Now;
        return true;
    }

    /// <summary>Turns the hero and the view to a place, unless it is before him anyway or he does something that has a view of its own.</summary>
    public void LookTo(Vector3 place)
    {
        var way = (place - playerManager.GetPlayerPosition()).Flat();
        if (currentActorProcessor.GetCurrentActor() is not IDefaultPlayerActor || Vectors.Angle(cameraManager.GetLookDirection().Flat(), way) < BeforeHim) return;
        playerManager.GetPlayerTransform().Rotation = Rotations.Look(way);
        cameraManager.ResetCameraToDefaultPosition();
    }

    /// <inheritdoc cref="IPlayerManager.FreezeHp"/>
    public void ChangeFreezeHpPoints(bool isFrozen, float floor = 1) => playerManager.FreezeHp(isFreezeHpPoints = isFrozen, floor);

    /// <summary>Spares him his breath, or no longer. He gets back what he has spent of it, or he would be without any for good.</summary>
    public void ChangeFreezeStaminaPoints(bool status)
    {
        if (status) playerManager.AddStamina(playerManager.GetPlayerMaxStamina());
        playerManager.FreezeStamina(isFreezeStaminaPoints = status);
    }

    /// <summary>False while he can't get in, for example because he lies on the ground.</summary>
    public bool PutPlayerInCar(int id)
    {
        if (currentActorProcessor.IsCarIDPlayer(id)) return true;
        GetOutPlayerFromCar();
        if (currentActorProcessor.GetCurrentActor() is not IEnableToGetInVehicleActor walker) return false;
        walker.ForceInteract(id);
        return currentActorProcessor.IsCarIDPlayer(id);
    }

    /// <summary>Puts him beside his vehicle at once.</summary>
    public void GetOutPlayerFromCar()
    {
        if (currentActorProcessor.IsCurrentActorHasVehicle(out var driver)) driver.ForceInteract(RuntimeIDUtils.UndefinedID);
    }

    public void StartCameraEffect(CameraEffectType effect, float effectPower)
    {
        cameraEffects.Add(effect);
        cameraManager.StartCameraEffect(effect, effectPower);
    }

    /// <summary>Lists an item first in the shop.</summary>
    public void SetPriorityInShop(string itemName, bool isPriority)
    {
        if (isPriority ? !priorityItems.Add(itemName) : !priorityItems.Remove(itemName)) return;
        if (isPriority) shopUIController.AddPriorityItem(itemName);
        else shopUIController.RemovePriorityItem(itemName);
    }

    public void SetLockShop(bool value) => shopManager.SetLock(isShopLocked = value);

    public override void ResetHelper()
    {
        foreach (var slot in before.Keys.ToArray()) UnequipQuestWeapon(slot);
        foreach (var ability in lentAbilities) slotsManager.TakeAbilityBack(ability);
        lentAbilities.Clear();
        foreach (var slot in silencedSlots.ToArray()) ToggleShootSlot(slot, locked: false);
        foreach (var effect in cameraEffects) cameraManager.StopCameraEffect(effect);
        cameraEffects.Clear();
        foreach (string item in priorityItems.ToArray()) SetPriorityInShop(item, false);
        if (isShopLocked) SetLockShop(false);
        (IsCarAccelerationAllowed, IsInteractButtonAllowed) = (true, true);
        if (isFreezeHpPoints) ChangeFreezeHpPoints(false);
        if (isFreezeStaminaPoints) ChangeFreezeStaminaPoints(false);
    }

    /// <summary>Says why a weapon comes or goes.</summary>
    private void Tell(string key, WeaponInfo weapon) => commonGameUIController.CreateInGameMessage(
        localizationManager.Translate(new LocalizationManager.String(key, [localizationManager.Translate(weapon.GetName())])), MessageType.Weapon,
        PlayerWeaponDisplay.IconOf(weapon));

    private void Hand(WeaponInfo weapon, ShotSlot slot)
    {
        handedWeapons[slot] = weapon;
        playerWeaponManager.Equip(weapon, slot);
    }

    private void Override(ShotSlot slot, bool infinityAmmo, bool lockSwitch)
    {
        before.TryAdd(slot, new(playerWeaponManager.IsInfinityAmmo(slot), playerWeaponManager.GetHeldWeapon(slot)));
        playerWeaponManager.SetInfinityAmmo(infinityAmmo, slot);
        playerWeaponManager.SetLockSwitch(lockSwitch, slot);
    }
}
