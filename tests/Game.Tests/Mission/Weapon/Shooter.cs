/*
 * Wraps a shooting range Yard so that tests can arm the hero, aim, fire and read the results in a
 * few calls. The usual order is Take, then AimAt, then Fire, and each of them advances the
 * simulated clock. An attack listener set up in the constructor fills Shots with clock times while
 * this goes on. The Yard belongs to this object and is disposed with it.
 */
using System.Numerics;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch.Previews.ShootingRange;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Weapon;

/// <summary>The hero on the shooting range, with any weapon and dummies to try it on.</summary>
internal sealed class Shooter : IDisposable
{
    public Shooter(double framesPerSecond = 50, string? saveFolder = null)
    {
        Yard = Yard.Range(framesPerSecond, saveFolder);
        Weapons = Yard.Find<IPlayerWeaponManager>();
        Weapons.AddListener<PlayerAttackEvent>(_ => Shots.Add(Now), EventContextType.Scene);
    }

    public Yard Yard { get; }
    public IPlayerWeaponManager Weapons { get; }

    /// <summary>When he attacked.</summary>
    public List<double> Shots { get; } = [];

    public double Now => Yard.World.Clock.Now;
    public IWeaponTypeControl Gun => Weapons.GetEquippedWeaponControl(ShotSlot.Shoot)!;
    /// <summary>
    /// The total includes the loaded rounds, so they are subtracted: 500 in all with 30 loaded
    /// gives a reserve of 470.
    /// </summary>
    public (int Loaded, int Reserve) Rounds => (Gun.GetAmmo().GetLoadedAmmo(), Gun.GetAmmo().GetTotalAmmo() - Gun.GetAmmo().GetLoadedAmmo());

    public bool Hears(string sound) => Yard.World.Sound.Voices.Any(voice => voice.Clip.Name.StartsWith(sound, StringComparison.OrdinalIgnoreCase));

    public void Cheat(string line) => Yard.World.Commands.Run(line);

    /// <summary>Gives him a weapon with rounds, and waits until it is loaded.</summary>
    public void Take(string name, int rounds = 500)
    {
        var weapon = Yard.Find<IDatabaseManager>().GetInfo<RangeWeaponInfo>("Weapon/" + name);
        var storage = Yard.Find<IStorageManager>();
        // The first pistol is loaded already.
        using (Yard.World.Enter()) storage.SetItemCount(storage.GetAmmoTypeCartridge(weapon.GetName()), 0, false);
        Cheat($"give {weapon}");
        using (Yard.World.Enter())
            if (!weapon.AmmoType.IsNone) storage.SetItemCount(weapon.AmmoType.Name, rounds, false);
        // Both speeds are per second, so the longer of the two intervals counts: a reload speed of
        // 0.5 and a fire rate of 10 wait 2.1 s.
        Yard.Run(Math.Max(1 / weapon.ReloadSpeed, 1 / weapon.FireRate) + 0.1);
    }

    public Dummy Put(float x, float z)
    {
        using var _ = Yard.World.Enter();
        var dummy = Yard.Find<Dummies>().Put(new(x, 0, z), Quaternion.Identity);
        Yard.Run(0.1);
        return dummy;
    }

    /// <summary>Raises the weapon, keeps it up, and puts the crosshair on a point.</summary>
    public void AimAt(Vector3 point)
    {
        Yard.Press("MouseRight");
        Yard.Run(0.7);
        Yard.Act(FormattableString.Invariant($"aim {point.X} {point.Y} {point.Z}"));
        Yard.Run(0.1);
    }

    public void Fire(double seconds = 0.02, Action? each = null) => Yard.Hold("MouseLeft", seconds, each);

    public void Dispose() => Yard.Dispose();
}
