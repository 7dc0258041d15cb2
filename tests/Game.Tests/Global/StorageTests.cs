/*
 * Gives, spends and rewards items in the storage of a Belongings, then checks the counts, the
 * change events, the tasks and what is worn. The arguments of Belongings are what the player
 * starts with, and they are handed out while it is built. Between them the tests cover the limits
 * of a count, the starting set, rewards with their ammunition, and the opening of ammunition
 * boxes.
 */
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Tests.Global;

public class StorageTests
{
    private const string Pistol = "Weapon/Pistol/G71", Grenade = "Weapon/Throw/Grenade", Skin = "Clothes/Default/DefaultSkin";

    [Fact]
    public void Counts_change_once_are_told_and_never_leave_their_range()
    {
        using var game = new Belongings(new(CurrencyInfo.Money, 300), new("Ammo/9mm", 50));
        var (storage, changes) = (game.Storage, new List<StorageEventParameters>());
        ((IStorageManager)storage).AddListener<StorageChangeCountEvent>(changes.Add, EventContextType.Scene);
        storage.SetItemCount("Ammo/9mm", 100, false);
        // Setting the count it already has and changing it by zero tell nobody. Taking 200 from
        // 100 stops at 0, and the event carries the real counts, 100 and 0.
        storage.SetItemCount("Ammo/9mm", 100, false);
        storage.ChangeItemCount("Ammo/9mm", 0, false);
        storage.ChangeItemCount("Ammo/9mm", -200, false);
        Assert.Equal([new("Ammo/9mm", 50, 100), new("Ammo/9mm", 100, 0)], changes);

        // Who asks for more than there is has still spent what he asked for.
        storage.ChangeItemCount(CurrencyInfo.Money, -500, false);
        Assert.Equal((0, "SpendMoney 500"), (storage.Money, Assert.Single(game.Told.Tasks)));
        // A sum beyond the range of int stays at its maximum. If it wrapped around, a rich player
        // would end up with a negative sum.
        storage.Money = int.MaxValue - 5;
        storage.ChangeItemCount(CurrencyInfo.Money, 100, false);
        Assert.Equal(int.MaxValue, storage.Money);
    }

    [Fact]
    public void Everybody_begins_with_the_same_things_and_gets_them_once()
    {
        using var game = new Belongings(new(Skin, 1, NeedEquip: true, SetDefault: true), new(CurrencyInfo.Money, 1500));
        Assert.Equal((1500, 1), (game.Storage.Money, game.Storage.GetItemCount(Skin)));
        Assert.Equal([Skin, $"{Skin} by default"], game.Slots.Worn);
        // Money is emptied first, so that a second handing out would show: it would be 1500 again,
        // and the skin would be put on once more.
        game.Storage.Money = 0;
        game.Storage.PostResolved();
        Assert.Equal((0, 2), (game.Storage.Money, game.Slots.Worn.Count));
        var items = new List<IInfo>();
        game.Storage.GetAllItems(items);
        Assert.Equal(Skin, Assert.Single(items).GetName());
    }

    /// <summary>
    /// What is owned as name*count parted by bars, the reward, its count afterwards, then an
    /// ammunition with its count and whether the reward is worn. A gun brings its rounds up to 120
    /// but takes none from somebody with 200. Clothes stay at one however many are given, while
    /// gems add up: 5 + 40 = 45.
    /// </summary>
    public static TheoryData<string, string, int, string> Rewards => new()
    {
        { "", $"{Pistol}*1", 1, "Ammo/G71Ammo 120, worn" },
        { $"{Pistol}*1", $"{Pistol}*1", 1, "Ammo/G71Ammo 120" },
        { $"{Pistol}*1|Ammo/G71Ammo*200", $"{Pistol}*1", 1, "Ammo/G71Ammo 200" },
        { "", $"{Grenade}*3", 1, "Ammo/Grenade 3, worn" },
        { "", $"{Skin}*3", 1, "Ammo/9mm 0, worn" },
        { $"{Skin}*1", $"{Skin}*3", 1, "Ammo/9mm 0" },
        { "Currency/Gems*5", "Currency/Gems*40", 45, "Ammo/9mm 0" },
    };

    [Theory]
    [MemberData(nameof(Rewards))]
    public void A_reward_comes_with_all_that_belongs_to_it(string owned, string reward, int count, string rest)
    {
        using var game = new Belongings([.. owned.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(Read)
            .Select(item => new DefaultEquip(item.Name, item.Count))]);
        var (name, amount) = Read(reward);
        game.Storage.GiveReward(new(new(name), amount));
        // The first word of the expected text says which ammunition to look up.
        string ammo = rest.Split(' ')[0];
        Assert.Equal(count, game.Storage.GetItemCount(name));
        Assert.Equal(rest, $"{ammo} {game.Storage.GetItemCount(ammo)}{(game.Slots.Worn.Contains(name) ? ", worn" : "")}");

        static (string Name, int Count) Read(string text) => (text.Split('*')[0], int.Parse(text.Split('*')[1]));
    }

    [Fact]
    public void A_box_of_rounds_is_only_opened_for_somebody_who_can_carry_them()
    {
        const string box = "Ammunition/PistolsAndSubMachines";
        using var game = new Belongings(new(box, 2), new("Ammo/9mm", 90));
        // The box fills 90 rounds up to the 100 that can be carried, and one of the two boxes is
        // used up.
        Assert.True(game.Storage.ChangeAmmoWithAmmunitionBox("Ammo/9mm", 100));
        Assert.Equal((1, 100), (game.Storage.GetItemCount(box), game.Storage.GetItemCount("Ammo/9mm")));
        // With 100 rounds, a limit of 100 or of 50 leaves no room: the answer is false and the
        // second box stays closed.
        Assert.False(game.Storage.ChangeAmmoWithAmmunitionBox("Ammo/9mm", 100));
        Assert.False(game.Storage.ChangeAmmoWithAmmunitionBox("Ammo/9mm", 50));
        Assert.Equal((1, 100), (game.Storage.GetItemCount(box), game.Storage.GetItemCount("Ammo/9mm")));
        // There is still a box, but not one for these rounds.
        Assert.False(game.Storage.ChangeAmmoWithAmmunitionBox("Ammo/5.56mm", 100));
    }
}
