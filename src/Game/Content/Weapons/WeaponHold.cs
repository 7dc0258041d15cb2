using Halyard.Engine.Animation;

namespace Halyard.Game.Content;

/// <summary>A way to hold a gun: clips for the animator's weapon slots, and IK settings.</summary>
/// <param name="Aim">Raised.</param>
/// <param name="Shoot">One shot.</param>
/// <param name="Reload">Paced to the weapon's reload time.</param>
/// <param name="Carry">Lowered in both hands; none where one hand carries it and the arms swing.</param>
/// <param name="IKSettings">Shared by all weapons that are held so.</param>
public sealed record WeaponHold(string Aim, string Shoot, string Reload, string? Carry, WeaponIKSettings IKSettings)
{
    private static readonly WeaponIKSettings Braced = new() { IKRecoilShift = 0.012f, IKRecoilLift = 1.2f };

    private static readonly WeaponHold Pistol = new("AimPistol", "FirePistol", "ReloadPistol", null,
        new() { IKParent = HumanBone.Neck, RotationLimiter = new(80), IKRecoilShift = 0.03f, IKRecoilLift = 3 });

    private static readonly WeaponHold Compact = new("AimCompact", "FireCompact", "ReloadRifle", "CarryRifle", Braced);
    private static readonly WeaponHold Rifle = new("AimRifle", "FireRifle", "ReloadRifle", "CarryRifle", Braced);

    private static readonly WeaponHold Shotgun = Rifle with
    {
        Reload = "ReloadShotgun", IKSettings = new() { IKRecoilShift = 0.025f, IKRecoilLift = 5 },
    };

    private static readonly WeaponHold Heavy = new("AimHeavy", "FireHeavy", "ReloadHeavy", "CarryHeavy",
        Braced with { IKParent = HumanBone.Spine, RotationLimiter = new(55) });

    private static readonly WeaponHold Shoulder = new("AimShoulder", "FireShoulder", "ReloadShoulder", "CarryShoulder",
        Braced with { RotationLimiter = new(60) });

    /// <summary>The hold of a weapon's model, from the type with which its file name starts.</summary>
    public static WeaponHold Of(string model) => model switch
    {
        "heavy_rpg" => Shoulder,
        "heavy_minigun" or "heavy_machine_gun" or "heavy_plasma_cannon" => Heavy,
        "heavy_grenade_launcher" or "unique_heavy_blaster" or "unique_impulse_rifle" or "unique_aerostats" => Rifle,
        "robot_pistol" or "robot_laser_pistol" => Pistol,
        _ => model.Split('_')[0] switch
        {
            "rifle" => Rifle,
            "shotgun" => Shotgun,
            "smg" or "unique" or "robot" => Compact,
            _ => Pistol,
        },
    };
}
