/*
 * Checks abilities that arrive together with a whole form: the superhero's look, kick and flight,
 * the loaded guns of a fire engine and a robot's way of taking a vehicle apart. Giving the form is
 * the only preparation, after which the tests press its keys and read health, stamina, weapons or
 * the actor's name.
 */
using Halyard.Game.Mission.Moves.Flying;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Abilities;

/// <summary>Abilities that come with a form.</summary>
public class FormTests
{
    [Fact]
    public void The_superhero_kicks_flies_and_burns_with_a_look()
    {
        using var ring = new Ring();
        ring.Cheat("give ArchetypePack/Superhero");
        var man = ring.Spawn(Ring.Constable, 0, 10);
        ring.Run(0.3);
        ring.Yard.Act("aim 0 61.2 10");
        var weapons = ring.Yard.Find<IPlayerWeaponManager>();
        var before = weapons.GetEquippedWeapon(ShotSlot.Shoot);
        float health = man.Status.CurrentHP, stamina = ring.Yard.Player.GetPlayerStamina();
        ring.Yard.Hold("3", 1);
        Assert.True(man.Status.CurrentHP <= health - 44, $"{health} has become {man.Status.CurrentHP}.");
        Assert.InRange(ring.Yard.Player.GetPlayerStamina(), stamina - 20, stamina - 2);
        ring.Run(0.1);
        // Shortly after the look has ended, the slot must hold the very weapon it held before.
        Assert.Equal(before, weapons.GetEquippedWeapon(ShotSlot.Shoot));

        ring.Yard.Hold("F", 0.1);
        ring.Until(() => ring.Yard.Body.State().Name == "ForceKick", 0.5);
        // The kick gets time to end before the next key is pressed.
        ring.Run(1.5);
        ring.Yard.Hold("2", 0.1);
        ring.Run(1);
        Assert.Equal(nameof(FlyPlayerActor), ring.Yard.Actor);
        // The same key that started the flight ends it, and three seconds are left for coming
        // down.
        ring.Yard.Hold("2", 0.1);
        ring.Run(3);
        Assert.Equal("DefaultPlayerActor", ring.Yard.Actor);
    }

    [Fact]
    public void The_guns_of_a_new_form_are_loaded()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give ArchetypePack/TransformerFireEngine");
        yard.Run(0.3);
        var ammo = yard.Find<IPlayerWeaponManager>().GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo();
        Assert.Equal(ammo.GetCartridgeClipSize(), ammo.GetLoadedAmmo());
    }

    [Fact]
    public void Only_a_robot_takes_a_car_apart_and_it_takes_two_seconds()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give LootAbility");
        yard.Put(60, 0.05f, -60);
        yard.World.Commands.Run("spawn Vehicle/Special/Tank 4");
        yard.Run(1.2);
        // Longer than the two seconds a robot needs, so the tank survives because of his form and
        // not for lack of time.
        yard.Hold("1", 2.5);
        Assert.NotNull(Target(yard));

        // At once where he arrives, also with his back to it.
        yard.World.Commands.Run("give ArchetypePack/Transformer");
        yard.Put(60, 0.05f, -80);
        yard.Run(0.8);
        yard.Put(60, 0.05f, -52);
        // The tank is still there after 1.9 s and gone after 2.1 s, which brackets the two
        // seconds.
        yard.Hold("2", 1.9);
        Assert.NotNull(Target(yard));
        yard.Run(0.2);
        Assert.Null(Target(yard));
    }

    /// <summary>
    /// Null once the spawned vehicle is gone. The tests ask for nothing else.
    /// </summary>
    private static object? Target(Yard yard) => yard.Find<ScriptHands>().TellSpawned();
}
