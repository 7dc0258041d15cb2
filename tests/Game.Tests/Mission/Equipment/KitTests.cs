/*
 * Plays through the consumables and the worn kit of the player: plasters, vests, tea, bolts,
 * parachutes, and how packs and hats look on him. A test stocks the store with Give or a command,
 * brings about the need, presses a key or waits for the kit to open by itself, then compares the
 * effect with what Count finds left. HurtTo and Fraction turn a wanted loss of health into the
 * number that the hurt command needs. Direct calls that change the store, the car or the stamina
 * run inside World.Enter, while keys and commands go through the yard.
 */
using System.Globalization;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Equipment;

public sealed class KitTests
{
    private const string MedKit = InventoryManager.MedKit, Sheet = "Item/Parachute/Infantry";

    [Theory]
    [InlineData(30, "4")]
    [InlineData(144, "PadUp")]
    public void A_plaster_tin_heals_15_at_once_and_35_over_6_seconds(int framesPerSecond, string key)
    {
        using var yard = new Yard(framesPerSecond);
        Give(yard, MedKit, 2);
        yard.Hold(key, 0.1);
        yard.Run(0.1);
        // At full health the key must not spend a tin, so both are still there.
        Assert.Equal(2, Count(yard, MedKit));

        yard.Do("hurt " + Fraction(yard, 60));
        // Held for a single frame, so that the slow part of the healing adds next to nothing
        // before the check: 100 - 60 + 15 = 55.
        yard.Hold(key, 1.0 / framesPerSecond);
        Assert.Equal(55, yard.Player.GetPlayerHP(), 0.25);

        // A scratch now and then keeps him from healing by himself.
        yard.Run(3, () => yard.Do("hurt 0"));
        // Half of the 6 seconds gives half of the 35: 55 + 17.5 = 72.5.
        Assert.Equal(72.5, yard.Player.GetPlayerHP(), 0.25);
        yard.Run(4, () => yard.Do("hurt 0"));
        // The 4 seconds outlast the tin, and health stops at 40 + 15 + 35 = 90 with one tin spent.
        Assert.Equal(90, yard.Player.GetPlayerHP(), 0.01);
        Assert.Equal(1, Count(yard, MedKit));
    }

    [Fact]
    public void A_tin_opens_by_itself_at_20_and_no_second_one_while_it_works()
    {
        using var yard = new Yard();
        Give(yard, MedKit, 3);
        // 21 lies just above the limit of 20 and 19.9 just below it, so only the second hit may
        // open a tin.
        HurtTo(yard, 21);
        Assert.Equal(3, Count(yard, MedKit));
        HurtTo(yard, 19.9f);
        Assert.Equal(2, Count(yard, MedKit));
        // The first tin is still at work, so even 5 health opens no other.
        HurtTo(yard, 5);
        Assert.Equal(2, Count(yard, MedKit));

        // Lets the open tin run out. Otherwise it would hold back the next one by itself and the
        // switched-off preference would prove nothing.
        yard.Run(6);
        yard.Find<IPreferenceManager>().SaveValue("AutoUseConsumables", false);
        yard.Hold("Escape", 0.05);
        yard.Run(0.3);
        yard.Hold("Escape", 0.05);
        HurtTo(yard, 5);
        // The clock is checked too, because a game still stopped after the two presses of Escape
        // would also leave the count at 2.
        Assert.Equal((2, 1f), (Count(yard, MedKit), (float)yard.World.Clock.Scale));
        Assert.False(yard.Find<IInventoryManager>().UseExtraUsable(MedKit));
    }

    [Fact]
    public void A_tin_catches_a_last_blow_but_does_not_heal_the_beaten()
    {
        using var yard = new Yard();
        Give(yard, MedKit, 2);
        yard.Do("hurt " + Fraction(yard, 110));
        // The tin's 15 count before the blow is judged deadly: 100 - 110 + 15 = 5.
        Assert.Equal(5, yard.Player.GetPlayerHP(), 0.1);
        yard.Do("hurt 50");
        yard.Run(0.5);
        yard.Hold("4", 0.1);
        // The second blow does kill, and the key then neither raises him nor spends the tin that
        // is left.
        Assert.Equal((0, 1), (yard.Player.GetPlayerHP(), Count(yard, MedKit)));
    }

    [Fact]
    public void Vest_and_tea_fill_their_share_by_key_and_by_themselves()
    {
        using var yard = new Yard();
        Give(yard, InventoryManager.Armor, 3);
        yard.Run(0.2);
        // With no armour on him, one of the three vests goes on by itself and fills half.
        Assert.Equal(50, yard.Player.GetPlayerArmor());
        // The first press takes him from 50 to 100. The second finds him full and must spend
        // nothing, so one vest of three remains.
        for (int i = 0; i < 2; i++)
        {
            yard.Hold("5", 0.05);
            yard.Run(0.05);
        }

        Assert.Equal((100, 1), (yard.Player.GetPlayerArmor(), Count(yard, InventoryManager.Armor)));

        Give(yard, InventoryManager.StaminaKit, 2);
        yard.Hold("W+Shift", 0.1);
        // Takes far more than he has, which empties him whatever his maximum is. The tea opens
        // within this same call, with no frame run before the check.
        using (yard.World.Enter()) yard.Player.AddStamina(-1000);
        Assert.Equal((0.6f * yard.Player.GetPlayerMaxStamina(), 1), (yard.Player.GetPlayerStamina(), Count(yard, InventoryManager.StaminaKit)));
    }

    [Fact]
    public void Bolts_mend_only_a_car_that_he_drives_and_that_needs_them()
    {
        using var yard = new Yard();
        Give(yard, InventoryManager.RepairKit, 2);
        // Pressed on foot, where it must do nothing; the count of 2 in the first check below
        // covers this.
        yard.Hold("7", 0.05);
        var car = Errands.TakeCar(yard);
        // A kit mends half a car. At 0.75 the key does nothing, at 0.4 it takes the car to 0.9,
        // and at 0.15 a kit goes by itself to make 0.65. The order matters, as the four checks
        // share the same two kits.
        Assert.Equal((0.75f, 2), DamagedTo(0.75f, "7"));
        Assert.Equal((0.4f, 2), DamagedTo(0.4f, ""));
        Assert.Equal((0.9f, 1), DamagedTo(0.4f, "7"));
        Assert.Equal((0.65f, 0), DamagedTo(0.15f, ""));

        (float, int) DamagedTo(float share, string key)
        {
            // Sets the car to a share of its health from wherever it stands. The amount is
            // negative when it has to lose some: from 0.75 to 0.4 it is -0.35 of the maximum.
            using (yard.World.Enter()) car.RepairVehicle(share * car.GetVehicleMaxHP() - car.GetVehicleHP());
            yard.Hold(key, 0.05);
            yard.Run(0.05);
            // Rounded to two places, so that the tuples can be compared exactly.
            return (MathF.Round(car.GetVehicleHP() / car.GetVehicleMaxHP(), 2), Count(yard, InventoryManager.RepairKit));
        }
    }

    [Fact]
    public void A_key_without_a_kit_only_offers_the_shop()
    {
        using var yard = new Yard();
        yard.Do("hurt 10");
        yard.Hold("5", 0.1);
        yard.Run(0.5);
        // The notice alone must not stop the game; only T, further down, brings the clock to 0.
        Assert.Equal(1, yard.World.Clock.Scale);
        Assert.Equal(InventoryManager.Armor, ((NoticeKey)yard.Find<INoticeKey>()).Shown?.TitleKey);
        yard.Hold("T", 0.05);
        yard.Run(0.2);
        Assert.Equal(0, yard.World.Clock.Scale);
    }

    [Theory]
    [InlineData(Sheet, 0)]
    [InlineData("Item/Parachute/Glider", 1)]
    public void A_parachute_is_spent_when_its_canopy_opens_and_by_no_other_press(string pack, int left)
    {
        var modes = new OtherModes();
        using var yard = new Yard(neighbours: modes);
        Give(yard, pack, 1);
        yard.Do("wear " + pack);
        // Pulled while he still stands on the ground, which must not cost him the pack.
        yard.Hold("X", 0.1);
        yard.Do("up 40");
        yard.Run(0.2);
        Assert.Equal(1, Count(yard, pack));

        int? countedByTheMode = null;
        // Notes the count at the moment his way of moving changes. The pack must still be in the
        // store then and be taken only afterwards. It starts as null, so the check also fails if
        // no change is announced.
        using (yard.World.Enter()) yard.Actors.AddListener<PlayerActorChangeEvent>(_ => countedByTheMode = Count(yard, pack), EventContextType.Global);
        yard.Hold("X", 0.1);
        Assert.Equal((1, left), (countedByTheMode, Count(yard, pack)));

        Give(yard, pack, 1);
        yard.Run(0.1);
        // He hangs under the open canopy now, and another press must leave the new pack alone.
        yard.Hold("X", 0.1);
        Assert.Equal(left + 1, Count(yard, pack));
    }

    [Theory]
    [InlineData(0.05)]
    [InlineData(2)]
    public void After_the_last_bedsheet_the_next_pull_opens_the_wing_that_he_owns(double later)
    {
        using var yard = new Yard();
        // The bedsheet is given last and is the one that the first pull uses up, as the count of 0
        // confirms.
        foreach (string pack in (string[])["Item/Parachute/Glider", Sheet]) yard.World.Commands.Run("give " + pack);
        yard.Do("to 60 140 -90");
        yard.Run(0.7);
        yard.Hold("X", 0.1);
        yard.Run(1);
        Assert.Equal(0, Count(yard, Sheet));
        yard.Hold("C", 0.1);
        yard.Run(later);
        yard.Hold("X", 0.1);
        // Both are needed: the glider has to be the current parachute, and he has to be moving by
        // it.
        Assert.Equal("Item/Parachute/Glider", yard.Find<IParachutePlayerActor>().GetCurrentParachute()?.GetName());
        Assert.IsAssignableFrom<IParachutePlayerActor>(yard.Actors.GetCurrentActor());
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(1.2)]
    public void Whoever_falls_without_a_parachute_is_told_so_when_he_pulls_at_it(double after)
    {
        using var yard = new Yard();
        yard.Do("up 90");
        yard.Run(after);
        yard.Hold("X", 0.1);
        Assert.Equal(SituationType.NoParachute, yard.Find<Notification>().Current);
    }

    [Fact]
    public void The_canopy_shows_and_hides_while_the_pack_stays_on_his_back()
    {
        using var yard = new Yard();
        var record = yard.Find<IDatabaseManager>().GetInfo<ClothesInfo>("Clothes/Parachutes/Infantry");
        // Gives the pack's record a canopy model, so that there is a second renderer to count.
        typeof(ClothesInfo).GetProperty(nameof(record.CanopyModel))!.SetValue(record, "weapons/hand_umbrella");
        yard.Do("wear " + Sheet);
        var body = yard.Player.GetCurrentPlayerPresenter();
        Assert.Equal(1, Shown());
        body.ShowParachute(true);
        // Changes his clothes while the canopy is open, which must neither close it nor double it:
        // pack and canopy make 2.
        yard.Do("wear Clothes/Head/Hat/Hat1");
        Assert.Equal(2, Shown());
        body.ShowParachute(false);
        Assert.Equal(1, Shown());

        int Shown()
        {
            // A frame has to pass before the renderers below the placeholder match what he wears.
            yard.Frame();
            return body.GetPlaceholder(ClothesSlot.BackPack)!.AllBelow<ModelRenderer>().Count();
        }
    }

    [Fact]
    public void A_costume_shows_his_pack_and_hides_his_hat()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give ArchetypePack/Superhero");
        yard.Do("wear " + Sheet);
        yard.Do("wear Clothes/Head/Hat/Hat1");
        yard.Frame();
        var body = yard.Player.GetCurrentPlayerPresenter();
        Assert.Single(body.GetPlaceholder(ClothesSlot.BackPack)!.AllBelow<ModelRenderer>());
        // A costume may lack the place for a hat altogether, which counts as hiding it.
        Assert.Empty(body.GetPlaceholder(ClothesSlot.Hat)?.AllBelow<ModelRenderer>() ?? []);
    }

    private static int Count(Yard yard, string item) => yard.Find<IStorageManager>().GetItemCount(item);

    private static void Give(Yard yard, string item, int count)
    {
        // Held to the end of the method, so that the store changes inside the world's scope.
        using var _ = yard.World.Enter();
        yard.Find<IStorageManager>().ChangeItemCount(item, count, false);
    }

    /// <summary>The hit that costs so much health at the present difficulty.</summary>
    private static string Fraction(Yard yard, float health) => (health / yard.Player.GetStatsMultiplier()).ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Brings him down to the given health, counted from what he has now. A tenth of a second
    /// follows for a kit to open by itself, so his health may be higher afterwards.
    /// </summary>
    private static void HurtTo(Yard yard, float health)
    {
        yard.Do("hurt " + Fraction(yard, yard.Player.GetPlayerHP() - health));
        yard.Run(0.1);
    }
}
