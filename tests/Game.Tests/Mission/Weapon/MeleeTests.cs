/*
 * Checks hand-to-hand blows in a simulated street, by holding the attack button and reading who
 * was struck. Each test builds its own Yard with a Bystanders object for neighbours, puts people
 * near the hero, advances time with Run or Hold, and then looks at the Struck list. That list
 * keeps growing until it is cleared, so tests with several phases let the last blow finish and
 * clear it before they measure again.
 */
using System.Numerics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Weapon;

public sealed class MeleeTests(ITestOutputHelper output)
{
    [Fact]
    public void Every_weapon_strikes_as_often_as_its_table_says_and_hurts_at_the_moment_at_which_its_clip_lands()
    {
        var people = new Bystanders();
        using var yard = new Yard(50, neighbours: people);
        using var _ = yard.World.Enter();
        people.Put(yard, new(0, 0, 1));
        foreach (var weapon in yard.Find<IDatabaseManager>().GetAllInfoByType<MeleeWeaponInfo>())
        {
            yard.Find<IPlayerWeaponManager>().Equip(weapon, ShotSlot.Shoot);
            yard.Run(1.5);
            people.Struck.Clear();
            List<double> blows = [];
            // The callback compares the two counts on each frame, so it expects a blow to add one
            // entry to Struck. With a second person in reach a single blow would be counted again
            // a frame later.
            yard.Hold("MouseLeft", 5.5 / weapon.FireRate, () =>
            {
                if (people.Struck.Count == blows.Count) return;
                blows.Add(yard.World.Clock.Now);
                var state = yard.Body.State();
                var clip = yard.Body.GetClip(state.Name)!;
                // Clip progress is turned into seconds, so that the tolerance of 0.035 s means the
                // same for short and long clips. A frame lasts 0.02 s here.
                Assert.Equal(clip.Events.Single(moment => moment.Name == "hit").At * clip.Seconds, state.Progress * clip.Seconds, 0.035f);
            });
            // Divides the intervals by the time between first and last blow, which leaves out the
            // wind-up. Six blows over 2.5 s are five intervals, thus 2 a second.
            double rate = (blows.Count - 1) / (blows[^1] - blows[0]);
            output.WriteLine($"{weapon}: {rate:0.00} blows a second for {weapon.FireRate}");
            Assert.Equal(weapon.FireRate, rate, 0.1 * weapon.FireRate);
        }
    }

    [Fact]
    public void A_blow_ends_when_its_weapon_leaves_the_hand()
    {
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        people.Put(yard, new(0, 0, 1));
        yard.World.Commands.Run("give Weapon/Melee/SledgeHammer");
        yard.Hold("MouseLeft", 0.2);
        // The wheel turns after 0.2 s, before the blow has landed. The following 1.5 s give a blow
        // that was not cancelled the time to show up.
        yard.Hold("WheelDown", 0.05);
        yard.Run(1.5);
        Assert.Empty(people.Struck);
    }

    [Fact]
    public void A_hero_whose_attack_is_held_steps_up_to_whoever_was_thrown_back()
    {
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        using var _ = yard.World.Enter();
        var person = people.Put(yard, new(0, 0, 1));
        yard.Hold("MouseLeft", 1.5);
        // Once he has been struck, the person is moved to 4 m and the list is cleared. From then
        // on the callback returns early, so what is left in Struck was hit after the move.
        yard.Hold("MouseLeft", 5, () =>
        {
            if (people.Struck.Count == 0 || person.Position.Z > 3) return;
            person.Position = new(0, 0, 4);
            people.Struck.Clear();
        });
        Assert.NotEmpty(people.Struck);
    }

    [Fact]
    public void Passers_by_are_spared_while_a_boss_fights_him_from_afar()
    {
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        using var _ = yard.World.Enter();
        people.Put(yard, new(0, 0, 1));
        yard.Hold("MouseLeft", 1);
        // Shows that this person is struck without a boss, since otherwise the empty list at the
        // end would prove nothing.
        Assert.NotEmpty(people.Struck);
        yard.Run(1);
        people.Struck.Clear();
        yard.Find<IBossManager>().SpawnBoss(new("Boss/Soldier"), new(0, 0, 20), Quaternion.Identity);
        yard.Hold("MouseLeft", 1);
        Assert.Empty(people.Struck);
    }

    [Theory]
    [InlineData("Weapon/Melee/Machete")]
    [InlineData(null)]
    public void Blows_of_somebody_who_faces_a_chest_open_it_and_spare_a_passer_by_who_is_nearer(string? weapon)
    {
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        if (weapon != null) yard.World.Commands.Run($"give {weapon}");
        yard.World.Commands.Run("spawn Prop/Chest 1.2");
        yard.Run(1);
        // He stands about 0.76 m away but well to the side, against 1.2 for the chest straight
        // ahead, so choosing the nearest target would fail.
        people.Put(yard, new(0.7f, 0, 0.3f));
        yard.Hold("MouseLeft", 3);
        Assert.Equal(1, yard.Find<IGameStatisticsManager>().GetRate(GameStatisticsType.LootChest));
        Assert.Empty(people.Struck);
    }

    [Fact]
    public void Only_a_blade_strikes_several_people_whenever_it_was_drawn()
    {
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        using var _ = yard.World.Enter();
        foreach (float x in (float[])[-0.35f, 0.35f])
        {
            var person = people.Put(yard, new(x, 0, 1));
            BaseSource.AddTo<NPCSource>(person.Object, Vector3.UnitY, new(0.5f, 2, 0.5f)).Init(person.Object.Get<IWithID>().ID, person);
        }
        // The bat comes both before and after the machete, so a reach that stays behind from the
        // previous weapon shows up. Distinct is needed because several blows land within 1.5 s.
        foreach (var (weapon, most) in (ReadOnlySpan<(string, int)>)[("BaseballBat", 1), ("Machete", 2), ("BaseballBat", 1)])
        {
            yard.Find<IPlayerWeaponManager>().Equip(yard.Find<IDatabaseManager>().GetInfo<MeleeWeaponInfo>($"Weapon/Melee/{weapon}"), ShotSlot.Shoot);
            yard.Run(1.5);
            people.Struck.Clear();
            yard.Hold("MouseLeft", 1.5);
            Assert.Equal(most, people.Struck.Distinct().Count());
        }
    }
}
