/*
 * Checks which weapon the hero holds in a seat, where it points and what he has back once he is
 * out. Each test gives him weapons by command, puts him into a vehicle with Track.Drive, and then
 * reads the weapon manager, the ammunition or the pose of his hand. The order matters: weapons
 * come before boarding, because the choice at the wheel and the return on foot both depend on what
 * he already carries. Keys go through the yard, and time has to run after them before anything is
 * measured.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>What the hero fires from a seat.</summary>
public sealed class SeatedWeaponTests(ITestOutputHelper output)
{
    private const string Pistol = "Weapon/Pistol/Pistol9mm";

    [Fact]
    public void He_aims_a_pistol_all_round_from_a_car_without_harm_to_it()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Do(() => yard.World.Commands.Run("give " + Pistol));
        track.Drive(Track.Saloon);
        // The target stands 8 m aside and 8 m back from the start, 135 degrees away from +Z, so he
        // can't hit it by firing ahead.
        track.Park(Track.Saloon, Track.Start + new Vector3(8, 0, -8));
        var behind = track.Status;
        var (car, grip) = (((CarPlayerActor)yard.Actors.GetCurrentActor()).Held!, yard.Body.GetBone(HumanBone.RightHand).Transform);
        // This is where the right hand belongs while he drives. The distance from hand to target
        // tells whether he is driving, within 0.1 m, or has raised the pistol, at least 0.16 m.
        var place = car.DriverSeat.HumanoidIKFollowTargets!.RightHand!;
        yard.Run(1);
        Assert.InRange(Vector3.Distance(grip.Position, place.Position), 0, 0.1);
        yard.Press("MouseLeft");
        yard.Run(0.6);
        Assert.InRange(Vector3.Distance(grip.Position, place.Position), 0.16, 0.8);
        // The button is still down from before, so he keeps firing while the aim swings round to a
        // point 1 m above the parked car's position.
        track.AimAt(behind.LastWorldPosition + Vector3.UnitY);
        yard.Run(2.5);
        yard.Press("MouseLeft", false);
        output.WriteLine($"the one behind has {behind.CurrentHealth} of {behind.MaxHealth}");
        Assert.True(behind.CurrentHealth < behind.MaxHealth);
        // His arm and the shots start inside his own car, so its health must stay full while the
        // other one loses some.
        Assert.Equal(car.Status.MaxHealth, car.Status.CurrentHealth);
        yard.Run(2);
        Assert.InRange(Vector3.Distance(grip.Position, place.Position), 0, 0.1);
    }

    [Fact]
    public void He_looks_back_as_far_as_his_spine_lets_him_and_not_at_all_out_of_a_ball()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Do(() => yard.World.Commands.Run("give " + Pistol));
        track.Drive(Track.Saloon);
        // Added up, the turns are 0, 90, 170, 210, 270 and 330 degrees, which as signed angles end
        // in 170, -150, -90 and -30. So both sides are tried beyond the limit.
        foreach (float look in (ReadOnlySpan<float>)[0, 90, 80, 40, 60, 60])
        {
            yard.Look(look, 0, 0.5);
            // With a new magazine he would look down at his hands.
            track.Until(() => !Ammo().IsReloading(), 5);
            yard.Hold("MouseLeft", 0.6);
            var muzzle = yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!;
            float seen = Side(yard.Eye.Transform.Forward), aimed = Side(muzzle.Forward);
            output.WriteLine($"looks {seen:0}, aims {aimed:0}");
            // Up to 135 degrees to either side the muzzle follows the eye, within 5 degrees. At
            // 170 it has to stay at 135, at -150 at -135.
            Assert.Equal(Math.Clamp(seen, -135, 135), aimed, 5f);
        }
        track.Drive<RoamingPlayerActor>("Vehicle/Special/Ball", Track.Start + Vector3.UnitX * 20);
        int rounds = Ammo().GetTotalAmmo();
        yard.Hold("MouseLeft", 1);
        // An unchanged total shows that a whole second on the trigger fired nothing in the ball.
        Assert.Equal(rounds, Ammo().GetTotalAmmo());

        // Asked anew at each call, so it follows a change of the equipped weapon.
        IWeaponAmmo Ammo() => yard.Find<IPlayerWeaponManager>().GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo();

        // Both directions are flattened first, so looking up or down doesn't count, only the angle
        // round the vertical axis from the car's nose.
        float Side(Vector3 way) => Vectors.SignedAngle(track.Vehicle.Transform.Forward.Flat(), way.Flat(), Vector3.UnitY);
    }

    [Theory]
    [InlineData(true, Pistol)]
    [InlineData(false, "Weapon/Melee/Fist")]
    public void A_rifle_gives_way_to_a_loaded_pistol_at_the_wheel_and_comes_back_on_foot(bool hasRounds, string taken)
    {
        using var track = new Track();
        var yard = track.Yard;
        var weapons = yard.Find<IPlayerWeaponManager>();
        var storage = yard.Find<IStorageManager>();
        track.Do(() => yard.World.Commands.Run("give " + Pistol));
        track.Do(() => yard.World.Commands.Run("give Weapon/Rifle/AAW1"));
        // Both the pistol's cartridge and the 9mm store are set to zero. With rounds left in
        // either one the pistol could still count as loaded, and the case for the fists would
        // prove nothing.
        if (!hasRounds) track.Do(() =>
        {
            storage.SetItemCount(storage.GetAmmoTypeCartridge(Pistol), 0, forceSave: false);
            storage.SetItemCount("Ammo/9mm", 0, forceSave: false);
        });
        track.Drive(Track.Saloon);
        Assert.Equal(taken, weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName());
        yard.Hold("E", 0.3);
        track.UntilActor<Halyard.Game.Mission.Actor.OnFoot.DefaultPlayerActor>(5);
        // The rifle was given last, and it must return whether the pistol or the fists stood in
        // for it.
        Assert.Equal("Weapon/Rifle/AAW1", weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName());
    }

    [Fact]
    public void After_the_guns_of_a_tank_he_has_his_own_weapon_back_and_its_rounds_end()
    {
        using var track = new Track();
        var yard = track.Yard;
        var weapons = yard.Find<IPlayerWeaponManager>();
        track.Do(() => yard.World.Commands.Run("give " + Pistol));
        // Counted before he boards, since in the tank the same slot holds the main gun.
        int rounds = Rounds();
        track.Drive<TankPlayerActor>("Vehicle/Special/Tank");
        Assert.Equal("Weapon/Vehicle/TankMainGun", weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName());
        yard.Hold("MouseLeft", 0.2);
        yard.Hold("E", 0.3);
        track.UntilActor<Halyard.Game.Mission.Actor.OnFoot.DefaultPlayerActor>(5);
        Assert.Equal(Pistol, weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName());
        // The tank's weapons must leave nothing behind in the second slot either.
        Assert.Null(weapons.GetEquippedWeapon(ShotSlot.Fire));
        yard.Hold("MouseLeft", 1.5);
        // At least one round fewer shows that the pistol fired and that endless ammunition didn't
        // stay on from the tank. At least one left shows that the total wasn't wiped.
        Assert.InRange(Rounds(), 1, rounds - 1);

        int Rounds() => weapons.GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo().GetTotalAmmo();
    }

    [Fact]
    public void Behind_the_guns_of_a_tank_a_lent_weapon_stays_endless_and_a_lost_one_is_gone()
    {
        using var track = new Track();
        var yard = track.Yard;
        var weapons = yard.Find<IPlayerWeaponManager>();
        // The pistol has to be in his hand before it is lent, because the flags belong to the slot
        // and not to a named weapon.
        track.Do(() =>
        {
            yard.World.Commands.Run("give " + Pistol);
            Lend(true);
        });
        track.Drive<TankPlayerActor>("Vehicle/Special/Tank");
        GetOut();
        Assert.Equal((Pistol, true, true),
            (weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName(), weapons.IsInfinityAmmo(ShotSlot.Shoot), weapons.IsSwitchLock(ShotSlot.Shoot)));

        track.Drive<TankPlayerActor>("Vehicle/Special/Tank", Track.Start + Vector3.UnitX * 20);
        // Now the loan ends while the tank's gun fills the slot. The gun must still shoot, and the
        // change has to show only when he gets out: fists, and no lock.
        track.Do(() =>
        {
            Lend(false);
            yard.World.Commands.Run("hero doff " + Pistol);
        });
        Assert.True(weapons.GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo().IsAvailableToShoot());
        GetOut();
        Assert.Equal(("Weapon/Melee/Fist", false), (weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName(), weapons.IsSwitchLock(ShotSlot.Shoot)));

        void Lend(bool isLent)
        {
            weapons.SetInfinityAmmo(isLent, ShotSlot.Shoot);
            weapons.SetLockSwitch(isLent, ShotSlot.Shoot);
        }

        // Getting out takes time, so the checks wait until the actor on foot has taken over, for
        // up to 5 s.
        void GetOut()
        {
            yard.Hold("E", 0.3);
            track.UntilActor<Halyard.Game.Mission.Actor.OnFoot.DefaultPlayerActor>(5);
        }
    }

    [Fact]
    public void Whoever_loses_his_only_pistol_at_the_wheel_is_left_with_his_fists()
    {
        using var track = new Track();
        track.Do(() => track.Yard.World.Commands.Run("give " + Pistol));
        track.Drive(Track.Saloon);
        track.Do(() => track.Yard.World.Commands.Run("hero doff " + Pistol));
        // A slot left empty would give null here and fail, so losing the pistol has to put the
        // fists in its place.
        Assert.Equal("Weapon/Melee/Fist", track.Yard.Find<IPlayerWeaponManager>().GetEquippedWeapon(ShotSlot.Shoot)?.GetName());
    }
}
