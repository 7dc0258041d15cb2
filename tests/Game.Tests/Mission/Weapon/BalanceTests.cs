/*
 * Fires guns on the game's shooting range and compares the damage counted there with what their
 * tables give. The first test goes through the guns that the range accepts, with Trial choosing
 * how long to fire, Shots giving the times of the shots and DamageOfShot the worth of one. The
 * second runs the bench through cheat commands and checks exact numbers.
 */
using Halyard.Game.Content;
using Halyard.Game.Launch.Previews.ShootingRange;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Tests.Mission.Weapon;

/// <summary>The balance simulation takes each weapon at the word of its table. These tests hold the game to that within a tenth.</summary>
public sealed class BalanceTests(ITestOutputHelper output)
{
    private const float Metres = 8, LongestTrial = 7.1f;

    [Fact]
    public void Every_gun_deals_the_damage_a_second_that_its_table_promises()
    {
        using var hero = new Shooter(12.5);
        using var _ = hero.Yard.World.Enter();
        var database = hero.Yard.Find<IDatabaseManager>();
        var range = hero.Yard.Find<ShootingRangeManager>();
        range.SetRange(Metres);
        List<string> faults = [];
        foreach (var gun in database.GetAllInfoByType<RangeWeaponInfo>())
        {
            if (!range.SetCurrentWeapon(gun)) continue;
            // Critical hits come by chance and would blur the comparison.
            hero.Weapons.GetEquippedWeaponControl(ShotSlot.Fire)!.GetResultingWeapon().CritChance = 0;
            hero.Yard.Run(1 / gun.FireRate + 0.1);
            range.ResetResult();
            // Heat gives first and takes later, so it is measured over two whole clips.
            float seconds = gun.HeatUpPerAttack > 0 ? 2 * (gun.CartridgeClipSize / gun.FireRate + 1 / gun.ReloadSpeed) + gun.StartDelay : Trial(gun);
            range.StartShoot(seconds);
            // Runs on after the firing so that the last shot can still land; projectiles get
            // longer for their flight.
            hero.Yard.Run(seconds + (gun is ProjectileWeaponInfo ? 0.6 : 0.2));

            float promised = Shots(gun, seconds).Count() * DamageOfShot(gun, database) / seconds, dealt = range.GetResultedDamage() / seconds;
            string line = $"{gun}: {dealt:0.0} a second for {promised:0.0}";
            output.WriteLine(line);
            // The limit is relative: for a promised 50 a second, 45 to 55 will pass.
            if (MathF.Abs(dealt - promised) > 0.1f * promised) faults.Add(line);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void The_bench_stops_after_a_clip_and_counts_with_the_levels_that_it_is_given()
    {
        using var hero = new Shooter();
        hero.Cheat("range level Stat/Pistol/Damage 3");
        hero.Cheat("range Weapon/Pistol/Pistol9mm clip");
        hero.Yard.Run(7);
        float bonus = hero.Yard.Find<IDatabaseManager>().GetInfo<StatTypeInfo>("Stat/Pistol/Damage").ValueCurve[3];
        var range = hero.Yard.Find<ShootingRangeManager>();
        Assert.Equal(12, range.GetResultedShootCount());
        Assert.Equal(12 * 14 * (1 + bonus), range.GetResultedDamage(), 0.01f);
        // Without this, a bonus of zero would let the check above pass though the level did
        // nothing.
        Assert.True(bonus > 0);

        hero.Cheat("range NPCWeapon/Pistol9mm clip");
        hero.Yard.Run(9);
        Assert.Equal((10, 50, false), (range.GetResultedShootCount(), range.GetResultedDamage(), range.IsShooting));
    }

    /// <summary>Through the first reload and two shots beyond it, ending between two shots.</summary>
    private static float Trial(RangeWeaponInfo gun)
        => Shots(gun, LongestTrial).Take(gun.CartridgeClipSize + 2).Last() + 0.5f / gun.FireRate;

    /// <summary>When the simulation has the gun fire.</summary>
    private static IEnumerable<float> Shots(RangeWeaponInfo gun, float seconds)
    {
        int fired = 0;
        // With no delay, 2 shots a second, a clip of 3 and a reload speed of 0.5, shots fall at 0,
        // 0.5, 1, 3 and 3.5 s. Trial takes these five and adds half an interval, which gives 3.75
        // s, so a small shift in timing doesn't change the count.
        for (float time = gun.StartDelay; time < seconds;)
        {
            yield return time;
            bool reloads = ++fired % gun.CartridgeClipSize == 0 && gun is not LaserVisionWeaponInfo;
            // A reload replaces the pause between shots if it is longer; the two aren't added.
            time += MathF.Max(1 / gun.FireRate, reloads ? 1 / gun.ReloadSpeed : 0);
        }
    }

    private static float DamageOfShot(RangeWeaponInfo gun, IDatabaseManager database)
    {
        // A launcher's shot always bursts; another gun's counts a full blast as soon as its chance
        // is above zero. Null means no blast.
        var burst = gun is ProjectileWeaponInfo launcher ? launcher.Explosion
            : gun.ExplosiveBulletChance > 0 ? gun.ExplosiveBulletType : default(ExplosionType?);
        float blast = burst is { } type ? database.GetInfo<ExplosionParameters>(ExplosionParameters.NameOf(type)).MaxDamage : 0;
        return gun.Damage * (gun is LaserVisionWeaponInfo ? 2 : 1) + blast;
    }
}
