namespace Halyard.Game.Content;

/// <summary>Equipment slots for weapons, each with room for one.</summary>
public enum WeaponSlot
{
    Fist = 0, Melee = 100, Pistol = 200, Shotgun = 300, SubMachineGun = 400, MachineGun = 500, Rifle = 600, Launcher = 700, LaserVision = 800,
    Throw = 900,
}

public static class WeaponSlots
{
    /// <summary>The order in which the player switches through his weapons, as they stand in the selector: clockwise from his fists.</summary>
    public static readonly WeaponSlot[] Round =
    [
        WeaponSlot.Fist, WeaponSlot.Melee, WeaponSlot.Pistol, WeaponSlot.SubMachineGun, WeaponSlot.Shotgun, WeaponSlot.Rifle, WeaponSlot.MachineGun,
        WeaponSlot.Launcher, WeaponSlot.LaserVision, WeaponSlot.Throw,
    ];
}
