namespace Halyard.Game.Content;

/// <summary>Equipment slots for weapons, each with room for one.</summary>
public enum WeaponSlot
{
    Fist = 0, Melee = 100, Pistol = 200, Shotgun = 300, SubMachineGun = 400, MachineGun = 500, Rifle = 600, Launcher = 700, LaserVision = 800,
    Throw = 900,
}
