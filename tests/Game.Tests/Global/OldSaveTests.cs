/*
 * Checks what becomes of saves that earlier games left behind. Some tests write the raw texts of
 * an old save into the store and open it with a whole game, at the menu or in the city. Others
 * save with a small game and open the same folder again with change sets, which rewrite the values
 * step by step. Where a test starts more than one game, the earlier one is disposed first, so that
 * only the file passes between them.
 */
using Halyard.Engine.Preferences;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Preference.ChangeSets;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Tests.Global;

public sealed class OldSaveTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each case, so a case finds no save but the one it wrote.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("halyard-old-").FullName;

    private string SaveFile => Path.Combine(folder, "preferences.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(10_000, 2000)]
    [InlineData(-5000, 0)]
    public void The_oldest_save_keeps_its_belongings_and_is_paid_its_balance_once(int received, int paid)
    {
        WriteOldestSave(received);
        // The second start reads what the first one left. If the payment were made again, the
        // first case would show 4300 money instead of 2300, and 85 gems instead of 45.
        for (int start = 0; start < 2; start++)
        {
            using var desk = new MenuDesk(SaveFile);
            var storage = desk.Get<IStorageManager>();
            Assert.Equal((300 + paid, 5 + 40), (storage.Money, storage.Gems));
            Assert.Equal(12.5f, desk.Get<IPreferenceManager>().LoadValue("PlayerExperience", 0f));
            Assert.False(desk.World.Preferences.Has("Halyard/ShowBlood"));
        }
    }

    [Fact]
    public void A_save_from_before_there_were_versions_is_not_enciphered_twice()
    {
        // This game runs no change sets but already enciphers what it saves, so Encrypt meets a
        // value that is a cipher. Enciphered once more, it would not read as 900.
        using (var game = new SavedGame(folder)) game.Preferences.SaveValue("money", 900);
        using var later = new SavedGame(folder, new Encrypt { Ver = 1 });
        Assert.Equal(900, later.Preferences.LoadValue("money", 0));
    }

    [Fact]
    public void Replaced_and_withdrawn_items_give_way_to_their_successors()
    {
        using (var game = new SavedGame(folder))
        {
            game.Preferences.SaveValue("BoughtItems", new Dictionary<string, int> { ["Cap"] = 3, ["Sling"] = 1, ["Bow"] = 1 });
            game.Preferences.SaveValue("EquippedClothes", new List<string> { "Cap", "Coat", "Clogs" });
            game.Preferences.SaveValue("EquippedWeapons", new List<string> { "Sling", "Fist" });
            game.Preferences.SaveValue("EquippedAbilities", new[] { "Hop", "", "Hop" });
        }

        using var later = new SavedGame(folder,
            new BoughtItemsConvert { Ver = 1, BoughtItemsChanges = [new("Cap", "Hat"), new("Scarf", "Tie")] },
            new EquippedItemsConverter
            {
                Ver = 2, EquippedClothesChanges = [new("Cap", "Hat"), new("Scarf", "Tie"), new("Clogs", "")], EquippedAbilitiesChanges = [new("Hop", "Leap")],
            },
            new RemoveWeaponsWithCompensation
            {
                Ver = 3, WeaponList = [new("Sling", "Gun", CurrencyInfo.Money, 9), new("Bow", "Gun", CurrencyInfo.Gems, 50), new("Axe", "Gun", CurrencyInfo.Gems, 7)],
            });

        var saved = later.Preferences;
        // Cap keeps its 3 and Hat comes beside it with 1, whereas Sling and Bow are taken out.
        // Scarf was not owned, so no Tie appears.
        Assert.Equal(new Dictionary<string, int> { ["Cap"] = 3, ["Hat"] = 1, ["Gun"] = 1 }, saved.LoadValue("BoughtItems", new Dictionary<string, int>()));
        // Hat joins at the end instead of taking Cap's place, and Clogs, whose successor is empty,
        // just goes.
        Assert.Equal(["Coat", "Hat"], saved.LoadValue("EquippedClothes", new List<string>()));
        Assert.Equal(["Fist"], saved.LoadValue("EquippedWeapons", new List<string>()));
        // Abilities are replaced in place, so the empty slot stays between the two.
        Assert.Equal(["Leap", "", "Leap"], saved.LoadValue<string[]>("EquippedAbilities", []));
        // Sling turns into Gun, and its 9 money are not paid. Bow then finds Gun owned, so its 50
        // gems are paid and the count of Gun stays 1. Axe was not owned and pays nothing.
        Assert.Equal((0, 50), (saved.LoadValue("CompensationMoneyKey", -1), saved.LoadValue("CompensationGemsKey", -1)));
    }

    [Fact]
    public void Compensation_is_paid_at_the_next_start_and_at_no_later_one()
    {
        int gems;
        using (var first = new MenuDesk(SaveFile))
        {
            first.Get<IPreferenceManager>().SaveValue("CompensationGemsKey", 150);
            // Read after the debt was saved: the running game does not pay it, so this is the
            // balance before the 150.
            gems = first.Get<IStorageManager>().Gems;
        }
        for (int start = 0; start < 2; start++)
        {
            using var desk = new MenuDesk(SaveFile);
            Assert.Equal(gems + 150, desk.Get<IStorageManager>().Gems);
        }
    }

    [Fact]
    public void Whoever_begins_in_the_city_gets_one_notice_and_is_paid_when_he_takes_it()
    {
        WriteOldestSave(10_000);
        using var desk = new MenuDesk(SaveFile, firstScene: "Mission0");
        var notices = desk.Get<IGameNotificationsManager>();
        var listed = new List<GameNotification>();
        desk.Wait(1);
        notices.GetActualNotificationsList(listed);
        // The notice is listed, but the money is still the 300 of the save until it is accepted.
        Assert.Equal(300, desk.Get<IStorageManager>().Money);

        desk.Do(() => notices.AcceptGameNotification(Assert.Single(listed).Id));
        Assert.Equal((2300, false), (desk.Get<IStorageManager>().Money, desk.Get<ICanvasManager>().IsSceneView));
    }

    /// <summary>No version, no cipher, no types, and totals outside the list of names.</summary>
    private void WriteOldestSave(int receivedMoney)
    {
        var store = new PreferenceStore(SaveFile, new());
        // NeverWritten is listed without having a text, and ShowBlood is the one value wrapped
        // together with its type.
        store.SetTexts(new Dictionary<string, string>
        {
            ["Halyard/Keys"] = """["BoughtItems","PlayerExperience","ShowBlood","NeverWritten"]""",
            ["Halyard/BoughtItems"] = """{"Currency/Money":300,"Currency/Gems":5}""",
            ["Halyard/PlayerExperience"] = "12.5",
            ["Halyard/ShowBlood"] = """{"$content":false,"$type":"bool"}""",
            ["v1_3_TotalReceivedMoneyPlayerInfo"] = $"{receivedMoney}",
            ["v1_3_TotalExchangedGemsPlayerInfo"] = "100",
            ["v1_3_AllReceivedGemsPlayerInfo"] = "40",
        });
        store.Flush();
    }
}
