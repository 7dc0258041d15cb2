/*
 * Tests the income and saving of a property that the hero buys, the advert that hastens its
 * income, and the bonuses for reaching a location. Open registers a single farm with a yard's
 * property manager and returns what the tests need to buy it and read the purse. The first test
 * runs two yards one after the other on the same save folder, so the first must finish saving and
 * be disposed before the second is built.
 */
using System.Numerics;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Properties;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Things;

public sealed class PropertyTests : IDisposable
{
    private const string Farm = "Property/Farm";

    private static readonly Vector3 Door = new(-70, 0.1f, 60);

    /// <summary>
    /// The test runner makes a new instance for each test, so no two share a folder. Dispose
    /// removes it with all that was saved in it.
    /// </summary>
    private readonly DirectoryInfo save = Directory.CreateTempSubdirectory();

    public void Dispose() => save.Delete(recursive: true);

    [Fact]
    public void The_farm_pays_once_however_long_it_waits_and_survives_a_restart()
    {
        using (var yard = new Yard(saveFolder: save.FullName))
        {
            using var _ = yard.World.Enter();
            var (houses, storage, farm) = Open(yard);
            storage.Money = 59_999;
            // If buying fails, the second call is made as well, so this checks that 59,999 is one
            // too few and that he can't be taken to a house he does not own.
            Assert.False(houses.BuyProperty(farm) || houses.TeleportPlayerToProperty(farm));
            storage.Money = 60_000;
            Assert.True(houses.BuyProperty(farm));
            Assert.Equal(0, storage.Money);
            Assert.Throws<InvalidOperationException>(() => houses.BuyProperty(farm));

            // Income is ready after 6 hours: nothing at 5, then 12,600 with one more. Asking again
            // at once gives 0, as collecting starts the wait anew. A gap of 24 hours would hold
            // four such spans but pays once, so waiting longer earns nothing extra.
            foreach (var (hours, income) in ((int, int)[])[(5, 0), (1, 12_600), (0, 0), (24, 12_600), (0, 0)])
            {
                if (hours > 0) yard.World.Commands.Run($"date +{hours}");
                Assert.Equal(income, houses.GetAllIncomes());
            }
            yard.Find<IPreferenceManager>().FinishSaving();
        }

        using var again = new Yard(saveFolder: save.FullName);
        var (kept, purse, id) = Open(again);
        // Two payments of 12,600 on a purse that the purchase had emptied. The sum shows that
        // GetAllIncomes puts the money into storage itself, and that it outlives the first yard.
        Assert.Equal(25_200, purse.Money);
        Assert.Equal([Door], kept.PropertyEntrancesCoords);
        using (again.World.Enter()) Assert.True(kept.TeleportPlayerToProperty(id));
        again.Run(2);
        Assert.True(Vector3.Distance(again.Place, Door) < 0.5f);
    }

    [Fact]
    public void An_advert_makes_incomes_ready_once_a_day()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        var (houses, storage, farm) = Open(yard);
        storage.Money = 60_000;
        houses.BuyProperty(farm);
        Assert.False(houses.AbleToWatchAds(), "There is no server time yet.");
        yard.Run(4);
        Assert.True(houses.AbleToWatchAds());
        // No hours are added in this test, so the full 12,600 that follows is due to this call
        // alone. It also uses up the day's advert.
        houses.RushPropertyIncomeTimer();
        Assert.Equal(12_600, houses.GetAllIncomes());
        Assert.False(houses.AbleToWatchAds());
    }

    [Fact]
    public void A_locations_bonus_is_given_once_and_shown_after_the_quest_that_begins_there()
    {
        using var yard = Yard.WithQuests();
        var (bonuses, storage, view) = (yard.Find<SimpleBonusManager>(), yard.Find<IStorageManager>(), yard.Find<IGameRewardView>());
        int before = storage.Money;
        yard.Cheat("quest start Yard/Errand");
        yard.In(() =>
        {
            // The casino is named twice, but the sum of 1000 has to cover each place once.
            foreach (string location in (string[])["YardLocation", "CasinoLocation", "CasinoLocation"]) bonuses.CheckReward(location);
        });
        Assert.Equal(before + 1000, storage.Money);
        yard.SkipTalk();
        yard.Run(1);
        // The money is there already, but the view must wait while the quest runs. Ending the
        // quest, even by failure, lets it appear.
        Assert.False(view.IsActive());
        yard.Cheat("quest fail");
        yard.Run(0.1);
        Assert.True(view.IsActive());
    }

    private static (PropertyManager Houses, IStorageManager Storage, int Farm) Open(Yard yard)
    {
        using var _ = yard.World.Enter();
        var houses = yard.Find<PropertyManager>();
        // The properties are not part of the save, so each new yard has to be told of the farm
        // before it can be used. The id is then asked from that yard's own manager and not carried
        // over from another.
        houses.UpdatePropertyForManage(new() { PropertyList = [new(new(Farm), Door, Door, Quaternion.Identity)] });
        return (houses, yard.Find<IStorageManager>(), houses.IdOf(Farm));
    }
}
