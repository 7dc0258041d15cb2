/*
 * Tests how pickups come into the world, are shown, settle, join and are granted to the hero. Each
 * test builds its own yard, creates pickups through the manager inside World.Enter or yard.In, and
 * then lets game time pass with Run, Frame or held keys. Results are read back from the pickup
 * manager's shown count and positions, and from the storage and statistics that a collected pickup
 * changes. The last test needs no hero and only draws loot from a database record.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Things;

public sealed class PickupTests : IDisposable
{
    private const string Money = "Pickup/Currency/Money";

    private readonly Yard yard = new();
    private readonly PickupManager pickups;
    private readonly IStorageManager storage;

    public PickupTests() => (pickups, storage) = (yard.Find<PickupManager>(), yard.Find<IStorageManager>());

    public void Dispose() => yard.Dispose();

    [Fact]
    public void A_spawners_pickup_is_shown_within_100_metres_taken_at_a_run_and_back_after_30_seconds()
    {
        // From z = -53 the money at z = 50 is 103 metres off, and from -49 it is about 99, so the
        // two stands bracket the limit. The hook is only 98 metres away at the first stand, so the
        // 0 there also shows that a spawner of that kind puts nothing out, and the later count of
        // 1 is the money alone.
        yard.Put(-70, 0, -53);
        using (yard.World.Enter())
            pickups.LoadStaticPickupFromHelper(new() { PickupSpawners = [new(Money, new(-69.2f, 0, 50)),
                new("Pickup/Collection/Hook", new(-70, 0, 45))] });
        yard.Run(0.1);
        Assert.Equal(0, pickups.ShownCount);
        yard.Put(-70, 0, -49);
        Assert.Equal(1, pickups.ShownCount);

        yard.Put(-70, 0, 40);
        int before = storage.Money;
        yard.Press("W+Shift");
        // Stops at the frame in which the money changes, so that the wait for the return is timed
        // from the taking. The limit of 180 frames ends the run if nothing is ever taken, and the
        // next assertion then fails.
        for (int frame = 0; frame < 180 && storage.Money == before; frame++) yard.Frame();
        yard.Run(1);
        yard.Press("W+Shift", false);
        Assert.Equal(before + 10, storage.Money);
        // With the second run above, 29.8 seconds have gone by since the taking, and the next step
        // makes it 30.2, which brackets the 30 seconds.
        yard.Run(28.8);
        Assert.Equal(0, pickups.ShownCount);
        yard.Run(0.4);
        Assert.Equal(1, pickups.ShownCount);
    }

    /// <summary>
    /// With 10 rounds the box is opened on the spot, so none is kept and the rounds rise above 10.
    /// With 9999 the box stays in storage and the rounds do not rise.
    /// </summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(9999, 1)]
    public void A_box_of_rounds_is_opened_for_a_gun_that_needs_them_and_kept_for_a_full_one_until_it_is_empty(int rounds, int kept)
    {
        yard.World.Commands.Run("give Weapon/Pistol/Pistol9mm");
        yard.Put(-70, 0, 40);
        yard.In(() =>
        {
            storage.SetItemCount("Ammo/9mm", rounds, false);
            pickups.CreatePickupFlyOut("Pickup/Ammunition/PistolsAndSubMachines", 1, new(-70, 1, 40.5f), true, Vector3.Zero, null, join: false);
        });
        yard.Run(3);
        Assert.Equal((kept, kept == 0), (storage.GetItemCount("Ammunition/PistolsAndSubMachines"), storage.GetItemCount("Ammo/9mm") > rounds));
        // Emptying the gun opens a box that was kept, giving (0, true). In the other case the only
        // box is already spent, so the rounds stay at 0 and the pair is (0, false).
        yard.In(() => storage.SetItemCount("Ammo/9mm", 0, false));
        yard.Run(1);
        Assert.Equal((0, kept == 1), (storage.GetItemCount("Ammunition/PistolsAndSubMachines"), storage.GetItemCount("Ammo/9mm") > 0));
    }

    /// <summary>
    /// The drops start 3 metres apart with different upward speeds. Joined or not, the walk through
    /// them must yield three boxes, so joining has to add up the amounts and not drop any.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 3)]
    public void Drops_that_may_join_make_one(bool join, int shown)
    {
        yard.Put(-70, 0, 40);
        using (yard.World.Enter())
            for (int i = 0; i < 3; i++)
                pickups.CreatePickupFlyOut("Pickup/Ammunition/Heavy", 1, new(-70, 1, 45 + 3 * i), true, new(0, 3 + i, 0), null, join);
        yard.Run(2);
        Assert.Equal(shown, pickups.ShownCount);
        yard.Hold("W", 3.5);
        Assert.Equal(3, storage.GetItemCount("Ammunition/HeavyWeapon"));
    }

    [Theory]
    [InlineData(-15, 16, 0, 1)] // a slope of 30 degrees
    [InlineData(40.5f, 9, 6, 0)] // the wall of a tower
    [InlineData(14, -8, 0.6f, 0)] // loose crates
    public void Loot_comes_to_lie_on_firm_ground(float x, float z, float right, float ahead)
    {
        using var _ = yard.World.Enter();
        int id = pickups.CreatePickupFlyOut(Money, 1, new(x, 4, z), false, new(right, 4, ahead), null, false);
        yard.Run(8.5);
        // The ray starts 5 centimetres above the loot and is 10 long, so it finds only ground
        // within 5 centimetres below it. A null Body means that the hit belongs to no moving
        // thing, which rules out loot resting on a loose crate.
        var ground = yard.World.Physics.Ray(pickups.GetInstancePosition(id) + Vector3.UnitY * 0.05f, -Vector3.UnitY, 0.1f,
            MissionLayers.Ground(yard.World.Layers));
        Assert.True(ground is { Found: true, Body: null });
        Assert.Equal(1, pickups.ShownCount);
    }

    [Fact]
    public void Each_kind_gives_what_its_record_says()
    {
        yard.Put(-70, 0, 40);
        var statistics = yard.Find<IGameStatisticsManager>();
        int rounds = storage.GetItemCount("Ammo/9mm");
        // All four are created with an amount of 7 at the hero's own place, so no walking is
        // needed. The bat is still expected once only, while rounds and grenades count in full.
        using (yard.World.Enter())
            foreach (string kind in (string[])["Ammo/9mm", "Weapon/BaseballBat", "Season/Parcel", "Ammunition/Grenades"])
                pickups.CreatePickupNonConsumable("Pickup/" + kind, 7, yard.Place, Quaternion.Identity, false, join: false);
        yard.Run(0.2);
        Assert.Equal((rounds + 7, 1, 7, 1), (storage.GetItemCount("Ammo/9mm"), storage.GetItemCount("Weapon/Melee/BaseballBat"),
            storage.GetItemCount("Ammunition/Grenades"), statistics.GetRate(GameStatisticsType.LootChest)));
    }

    [Fact]
    public void A_follower_reaches_the_hero_and_is_announced_before_it_is_granted()
    {
        using var _ = yard.World.Enter();
        // Starting at -1 makes the test fail if the event is never raised. The listener notes the
        // purse at the moment of the event, which must still hold the old sum.
        int before = storage.Money, whenTold = -1;
        ((IPickupManager)pickups).AddListener<PickupCollectedEvent>(_ => whenTold = storage.Money, EventContextType.Scene);
        int id = pickups.CreateFollowingPickup(Money, 7, new(5, 1, 3), true, new(1, 4, 0), speed: 4);
        yard.Run(6);
        Assert.Equal((before, before + 7, false), (whenTold, storage.Money, pickups.IsContainsParentId(id)));
    }

    [Fact]
    public void A_chest_holds_bundles_of_money_three_times_out_of_five_and_else_a_box()
    {
        var (loot, random) = (yard.Find<IDatabaseManager>().GetInfo<LootInfo>("Loot/Chest"), new RandomSource(3));
        // TrueForAll is also true for an empty list, so a chest without drops would land among the
        // money chests and fail there with a sum of 0, below 300.
        var chests = Enumerable.Range(0, 2000).Select(_ => loot.GetDropLoot(random)).ToLookup(drops => drops.TrueForAll(drop => drop.LootType == Money));
        // Three fifths of 2000 is 1200, and the range allows 60 either way.
        Assert.InRange(chests[true].Count(), 1140, 1260);
        Assert.All(chests[true], drops => Assert.InRange(drops.Sum(drop => drop.Amount), 300, 900));
        Assert.All(chests[false], drops => Assert.Single(drops));
    }
}
