/*
 * Checks that weapons come to a proper end when something interrupts them: another key, a change
 * of weapon, an empty clip, a wall, a fall or a death. Each test makes its own Shooter, brings him
 * into the middle of an action with keys held for exact simulated times, and then disturbs it.
 * Afterwards it looks at the shots, the trigger, the weapon in hand or the sounds for anything
 * left hanging. The last test does the same with random input over many rounds. Throws count as
 * shots here.
 */
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Tests.Mission.Weapon;

/// <summary>What happens when something comes between a trigger and its end.</summary>
public sealed class InterruptionTests
{
    [Theory]
    [InlineData("Q")]
    [InlineData("Escape Escape")]
    public void A_grenade_that_he_aims_is_kept_when_he_turns_to_something_else(string keys)
    {
        using var hero = new Shooter();
        hero.Take("Throw/Grenade", 3);
        hero.Take("Pistol/Pistol9mm");
        hero.Yard.Press("G");
        hero.Yard.Run(0.5);
        foreach (string key in keys.Split(' '))
        {
            hero.Yard.Hold(key, 0.06);
            hero.Yard.Run(0.5);
            // G is let go after the first key, so with two keys this happens between them. The
            // second time it changes nothing.
            hero.Yard.Press("G", false);
        }
        hero.Yard.Run(1);
        Assert.Empty(hero.Shots);
        Assert.Same(hero.Gun, hero.Weapons.GetLastUsedControl());
    }

    [Fact]
    public void A_punch_right_after_a_throw_takes_the_hand_from_the_next_grenade()
    {
        using var hero = new Shooter();
        hero.Take("Throw/Grenade", 3);
        hero.Yard.Hold("G", 0.3);
        hero.Yard.Run(0.1);
        hero.Yard.Press("G");
        hero.Yard.Run(0.4);
        hero.Fire();
        hero.Yard.Run(1.5);
        hero.Yard.Press("G", false);
        hero.Yard.Run(0.5);
        // The one shot is the first grenade. Had the punch not taken the hand, letting go of G
        // would have thrown a second.
        Assert.Single(hero.Shots);
    }

    [Fact]
    public void The_shortest_tap_throws_a_grenade()
    {
        // At 250 frames a second one frame lasts 0.004 s, just as long as the tap.
        using var hero = new Shooter(250);
        hero.Take("Throw/Grenade", 3);
        hero.Yard.Hold("G", 0.004);
        hero.Yard.Run(0.5);
        Assert.Single(hero.Shots);
    }

    [Theory]
    [InlineData("G", "MouseLeft")]
    [InlineData("MouseLeft", "G")]
    public void A_key_that_he_presses_too_early_and_holds_takes_effect_once_the_hand_is_free(string first, string then)
    {
        using var hero = new Shooter();
        hero.Take("Throw/Grenade", 3);
        hero.Take("Pistol/Pistol9mm");
        hero.Yard.Press(first);
        hero.Yard.Run(1);
        hero.Yard.Press(then);
        hero.Yard.Run(0.1);
        hero.Yard.Press(first, false);
        hero.Yard.Run(0.1);
        // Counted after the first key is up, so what follows belongs to the second key, which has
        // been down since before the hand was free.
        int before = hero.Shots.Count;
        hero.Yard.Run(1.5);
        hero.Yard.Press(then, false);
        // A grenade leaves when G is let go, so in the second case the shot can come as late as
        // this.
        hero.Yard.Run(0.1);
        Assert.True(hero.Shots.Count > before);
    }

    [Fact]
    public void Whoever_changes_guns_with_the_fire_key_down_fires_on_with_the_next()
    {
        using var hero = new Shooter();
        hero.Take("Pistol/Pistol9mm");
        hero.Take("SMG/Chick");
        hero.Yard.Press("MouseLeft");
        hero.Yard.Run(1);
        hero.Yard.Hold("WheelUp", 0.02);
        hero.Yard.Run(0.1);
        // The trigger has not been released since the first gun, so any further shot shows that
        // the new one took over the held key.
        int before = hero.Shots.Count;
        hero.Yard.Run(1.5);
        Assert.True(hero.Shots.Count > before, $"{hero.Gun.GetRangeWeaponConfig()}");
    }

    [Fact]
    public void A_key_that_is_held_after_a_tap_that_came_too_early_stays_held()
    {
        using var hero = new Shooter(250);
        hero.Take("Throw/Grenade", 9);
        hero.Take("Pistol/Pistol9mm");
        // The hand gets free between two physics steps, and the press may come before the next one.
        for (int frame = 0; frame < 8; frame++)
        {
            hero.Yard.Hold("G", 0.3);
            hero.Yard.Run(0.2);
            hero.Fire();
            // Moves the press by one frame in each round, from 0.064 to 0.092 s after the early
            // tap, so that some round meets the awkward moment. Nine grenades are enough for the
            // eight throws.
            hero.Yard.Run(0.064 + frame * 0.004);
            hero.Yard.Press("MouseLeft");
            hero.Yard.Run(0.1);
            Assert.True(hero.Weapons.IsTriggerHeld(ShotSlot.Shoot), $"{frame}");
            hero.Yard.Press("MouseLeft", false);
            hero.Yard.Run(1);
        }
    }

    [Theory]
    [InlineData(500, "Q")]
    [InlineData(15, "")]
    public void The_gravigun_throws_what_it_holds_when_he_changes_it_or_its_clip_is_empty(int rounds, string key)
    {
        using var hero = new Shooter();
        hero.Take("Throw/Grenade", 3);
        hero.Take("Unique/Gravigun", rounds);
        var dummy = hero.Put(0, 14);
        hero.AimAt(dummy.Centre);
        hero.Yard.Press("MouseLeft");
        // Holding costs about eight rounds a second, so a clip of fifteen still lasts through this
        // wait and runs dry in the next.
        hero.Yard.Run(1.5);
        if (key != "") hero.Yard.Hold(key, 0.06);
        hero.Yard.Run(1.5);
        // The trigger was never let go, so the flight from 14 m to beyond 25 m comes from the
        // change or from the empty clip.
        Assert.True(dummy.Centre.Z > 25, $"{dummy.Centre}");
    }

    [Theory]
    [InlineData("Unique/Flamer")]
    [InlineData("Unique/HeatRay")]
    public void A_stream_falls_silent_with_its_last_round_and_sounds_again_once_loaded(string weapon)
    {
        using var hero = new Shooter();
        hero.Take(weapon, 20);
        hero.Yard.Press("MouseLeft");
        hero.Yard.Run(6);
        Assert.Equal((0, 0), hero.Rounds);
        Assert.False(HearsLoop(hero));
        // The fire key is still down. The stream has to start again by itself after loading.
        hero.Cheat($"give {((RangeWeaponInfo)hero.Gun.GetRangeWeaponConfig()).AmmoType.Name} 500");
        hero.Yard.Run(4);
        Assert.True(HearsLoop(hero));
    }

    [Theory]
    [InlineData("Launcher/RPG", "MouseLeft")]
    [InlineData("Launcher/GrenadeLauncher", "MouseLeft")]
    [InlineData("Launcher/PlasmaCannon", "MouseLeft")]
    [InlineData("Rifle/AAW1", "MouseLeft")]
    [InlineData("MachineGun/Minigun", "MouseLeft")]
    [InlineData("Unique/Gravigun", "MouseLeft")]
    [InlineData("Throw/Grenade", "G")]
    public void Nothing_passes_a_thin_wall_that_he_leans_on(string weapon, string key)
    {
        using var hero = new Shooter();
        hero.Take(weapon);
        hero.Yard.Put(20, 0.05f, 0);
        var dummy = hero.Put(20.4f, 4);
        hero.AimAt(dummy.Centre);
        // The wall is 0.1 m thick and its near face is 0.45 m ahead. Walking against it brings the
        // muzzle so close that it could reach through.
        hero.Yard.Build(new(20, 3, 0.5f), new(12, 6, 0.1f));
        hero.Yard.Hold("W", 0.6);
        hero.Yard.Hold(key, 1.3);
        hero.Yard.Run(1);
        Assert.Empty(dummy.Hits);
        // A weapon that pulls or pushes might cause no hit, so the dummy must not have moved
        // either.
        Assert.Equal(4, dummy.Transform.Position.Z, 0.1f);
    }

    [Fact]
    public void No_order_of_keys_falls_and_deaths_leaves_a_weapon_stuck()
    {
        // A round takes some nine seconds, so six are about a minute of play. The variable
        // multiplies that, and anything that is not a number counts as one minute.
        int rounds = 6 * (int.TryParse(Environment.GetEnvironmentVariable("HALYARD_MINUTES"), out int minutes) ? minutes : 1);
        // Keys that stand here twice are picked twice as often.
        string[] keys = ["MouseLeft", "MouseLeft", "MouseRight", "G", "G", "R", "W", "Shift", "Space", "E", "PadRightTrigger", "PadRightShoulder"];
        string[] mishaps = ["hero push 0 1 3", "hero die", "hero up 4", "hero to 5 0.1 -5", "spawn NPC/Mafia1 5", "spawn Vehicle/Car/SedanB 3"];
        // A fixed seed repeats the same order of events, so a failure can be reproduced.
        var random = new RandomSource(7);
        using var hero = new Shooter();
        var weapons = hero.Yard.Find<IDatabaseManager>().GetAllInfoByType<WeaponInfo>()
            .Where(weapon => weapon.GetName().Split('/')[1] is not ("RobotCar" or "Transformer" or "Vehicle" or "VehicleTransformer")).ToList();
        for (int round = 0; round < rounds; round++)
        {
            for (int i = 0; i < 60; i++)
            {
                // The cases are tried in order: 0 is a mishap, 1 and 2 give a weapon, 3 and 4 turn
                // the wheel, and the large rest presses or releases a random key.
                switch (random.Range(0, 30))
                {
                    case 0: hero.Cheat(random.Pick(mishaps)); break;
                    case < 3: Give(hero, random.Pick(weapons)); break;
                    case < 5: hero.Yard.Hold("WheelDown", 0.02); break;
                    default: hero.Yard.Press(random.Pick(keys), random.Range(0, 2) == 0); break;
                }
                hero.Yard.Run(0.02 * random.Range(0, 12));
            }
            // Lets go of all keys at once, so whatever still fires or sounds 2.5 s later is stuck.
            hero.Yard.Press(string.Join('+', keys), false);
            double letGoAt = hero.Now;
            hero.Yard.Run(2.5);
            // A death pauses the game for a while.
            if (hero.Now - letGoAt < 2) continue;
            Assert.False(hero.Weapons.IsShooting() || HearsLoop(hero));
            Assert.Same(hero.Gun, hero.Weapons.GetLastUsedControl());
        }
        // The last shot must fall into the second half of the session, or he lost the ability to
        // fire early on and the checks above passed for nothing.
        Assert.InRange(hero.Shots[^1], hero.Now / 2, hero.Now);
    }

    /// <summary>
    /// Hands over the weapon and, if it uses ammunition, twenty rounds, few enough to run out
    /// within the test.
    /// </summary>
    private static void Give(Shooter hero, WeaponInfo weapon)
    {
        hero.Cheat($"give {weapon}");
        if (weapon is RangeWeaponInfo { AmmoType.IsNone: false } gun) hero.Cheat($"give {gun.AmmoType.Name} 20");
    }

    /// <summary>Whether he hears a weapon. What a grenade has left burns or plays on by itself.</summary>
    private static bool HearsLoop(Shooter hero) => hero.Yard.World.Sound.Voices.Any(voice => voice.Loops
        && voice.Clip.Name.StartsWith("Attack/", StringComparison.OrdinalIgnoreCase)
        && !voice.Clip.Name.EndsWith("/Burning", StringComparison.OrdinalIgnoreCase)
        && !voice.Clip.Name.EndsWith("/Dancing", StringComparison.OrdinalIgnoreCase));
}
