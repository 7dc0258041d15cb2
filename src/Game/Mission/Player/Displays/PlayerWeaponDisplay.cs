using System.Globalization;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>
/// The weapon of the main slot with its ammunition. Bare hands are not shown, nor what he cannot fire out of his vehicle, such as a ball.
/// </summary>
public sealed class PlayerWeaponDisplay : Component, IPostResolved
{
    private const float MediumAmmoValuePercent = 0.6f, LowAmmoValuePercent = 0.3f;
    private const string InfinityCount = "999";

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    private WeaponLook look = null!;
    private Visitor visitor = null!;
    private bool isOutOfReach;

    public void PostResolved()
    {
        (look, visitor) = (Object.Get<WeaponLook>(), Object.Get<Visitor>());
        playerWeaponManager.AddListener<ChangeWeaponEvent>(_ =>
        {
            // The next frame tells whether he can fire this one where he is.
            isOutOfReach = false;
            Refresh();
        }, EventContextType.Scene);
        playerWeaponManager.AddListener<ChangeAmmoCountEvent>(_ => Refresh(), EventContextType.Scene);
        // Once it has left, no frame tells it to come back.
        currentActorProcessor.AddListener<PlayerActorChangeEvent>(_ => SeeReach(), EventContextType.Scene);
        Refresh();
    }

    /// <summary>The weapon's own picture, or the sign of its category.</summary>
    public static string IconOf(IPlayerWeapon weapon) => weapon is WeaponInfo { Icon: [_, ..] picture } ? picture : weapon.ShopCategory switch
    {
        ShopCategory.Pistols => "pistol",
        ShopCategory.SubMachineGun => "smg",
        ShopCategory.MachineGun => "machinegun",
        ShopCategory.Rifle => "rifle",
        ShopCategory.ShotGun => "shotgun",
        ShopCategory.Launcher => "launcher",
        ShopCategory.Grenade => "grenade",
        ShopCategory.Melee => "bat",
        _ when weapon.WeaponType == WeaponType.LaserVision => "laser",
        _ => "raygun",
    };

    protected override void OnFrame() => SeeReach();

    private void SeeReach()
    {
        bool wasOutOfReach = isOutOfReach;
        isOutOfReach = currentActorProcessor.GetCurrentActor().IsPlayerVehicleDrive() && !currentActorProcessor.CurrentActorCanShoot();
        if (isOutOfReach != wasOutOfReach) Refresh();
    }

    /// <summary>Formats a count; the greatest integer stands for endless ammunition.</summary>
    private static string Write(int count) => count == int.MaxValue ? InfinityCount : count.ToString(CultureInfo.CurrentCulture);

    private void Refresh()
    {
        var weapon = playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);
        if (isOutOfReach || weapon is not ({ GameplayModel: not null } or LaserVisionWeaponInfo))
        {
            visitor.Leave();
            return;
        }
        look.Icon = IconOf(weapon);
        var ammo = ShotUtils.NeedToDisplayAmmoForWeapon(weapon) ? playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo() : null;
        look.Loaded = ammo == null ? "" : Write(ammo.GetLoadedAmmo());
        if (ammo != null) ShowAmmo(ammo);
        visitor.Stay();
    }

    private void ShowAmmo(IWeaponAmmo ammo)
    {
        int total = ammo.GetTotalAmmo(), loaded = ammo.GetLoadedAmmo(), clipSize = ammo.GetCartridgeClipSize();
        // A quest's endless rounds are none of his own, of which he may just have bought some.
        look.Spare = Write(total == int.MaxValue || playerWeaponManager.IsInfinityAmmo(ShotSlot.Shoot) ? int.MaxValue : total - loaded);
        look.ClipShare = clipSize > 0 ? (float)loaded / clipSize : 0;
        (look.Colour, look.Alarm) = look.ClipShare switch
        {
            > MediumAmmoValuePercent => (Palette.Cloth, null),
            > LowAmmoValuePercent => (Palette.Amber, null),
            > 0 => (Palette.Red, Palette.Amber),
            _ => (Palette.Red, (Colour?)Palette.RedDeep),
        };
    }
}
