/*
 * Checks that preferences survive whatever can happen between saving and loading. The small
 * SavedGame tests single values, whose names get "Test" in front in the store, while MenuDesk
 * starts the game as far as the menu and shows what the player is told. Damage is done between two
 * runs, by changing the file or by writing raw texts with a PreferenceStore of its own. Later
 * tests cover keys, change sets, a process that is killed while saving, and the time that saving
 * takes. In all of them the first game is disposed before its file is touched or opened again.
 */
using System.Diagnostics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Preferences;
using Halyard.Engine.Scenes;
using Halyard.Game.Common.Saving;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Preference.ChangeSets;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch;

namespace Halyard.Game.Tests.Global;

public sealed class PreferenceTests : IDisposable
{
    /// <summary>
    /// Each case runs in an instance of its own and so begins without a save.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("halyard-saves-").FullName;

    private string SaveFile => Path.Combine(folder, "preferences.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// A record compares by value, so the loaded Find can be held against a new one.
    /// </summary>
    [SavedAs("test-find")]
    private sealed record Find(int Index, string Name);

    /// <summary>Changes in place, as lists of such objects do in the game.</summary>
    [SavedAs("test-timer")]
    private sealed class Timer
    {
        public float Left { get; set; }
    }

    [Fact]
    public void Everything_comes_back_as_it_was_when_it_was_saved()
    {
        using (var game = new SavedGame(folder))
        {
            var preferences = game.Preferences;
            preferences.SaveValue("int", 10);
            preferences.SaveValue("float", 512.1024f);
            preferences.SaveValue("text", "Дай «Ace» 5 \"£\"\n");
            preferences.SaveValue("find", new Find(128, "Troglodyte"));
            preferences.SaveValue("counts", new Dictionary<string, int> { ["Ammo/9mm"] = 50 });
            var timers = new List<Timer> { new() { Left = 5 } };
            preferences.SaveValue("timers", timers);
            // Starts the writing before the list is changed, so the change below could slip into a
            // save that is under way.
            preferences.EmergencySave();
            game.World.Frame(0);
            // Not said to be saved, so it must not reach the disk, whenever the writing happens.
            timers[0].Left = 4;
            preferences.SaveValue("int", 20);
        }
        using (var game = new SavedGame(folder))
        {
            var preferences = game.Preferences;
            Assert.Equal(20, preferences.LoadValue("int", 0));
            Assert.Equal(512.1024f, preferences.LoadValue("float", 0f));
            Assert.Equal("Дай «Ace» 5 \"£\"\n", preferences.LoadValue("text", ""));
            // Null as the default makes sure that the value comes from the file.
            Assert.Equal(new(128, "Troglodyte"), preferences.LoadValue<Find?>("find", null));
            Assert.Equal(50, preferences.LoadValue("counts", new Dictionary<string, int>())["Ammo/9mm"]);
            Assert.Equal(5, Assert.Single(preferences.LoadValue("timers", new List<Timer>())).Left);

            Assert.Equal(7, preferences.LoadValue("new", 7));
            // Asking for an int where a float was saved gives the default and one complaint that
            // names the value. The next check but one shows that the float itself was not
            // overwritten.
            Assert.Equal(3, preferences.LoadValue("float", 3));
            Assert.Contains("\"float\"", Assert.Single(game.Complaints).Text);
            Assert.Equal(512.1024f, preferences.LoadValue("float", 0f));
        }
        // The 7 was never given to SaveValue. LoadValue keeps the default it hands out for a new
        // name, so the 0 given here is not used.
        using (var game = new SavedGame(folder)) Assert.Equal(7, game.Preferences.LoadValue("new", 0));
        // The name was saved above, but the file must not show it in plain text.
        Assert.DoesNotContain("Troglodyte", File.ReadAllText(SaveFile));
    }

    /// <summary>
    /// Each case has a label and a function from the good text of the file to the harmed one. The
    /// last depends on the exact way the file is written: if Replace finds nothing, the file stays
    /// whole and the test fails with 888.
    /// </summary>
    public static TheoryData<string, Func<string, string>> Accidents => new()
    {
        { "cut off", text => text[..(text.Length / 2)] },
        { "empty", _ => "" },
        { "another program's", _ => "{ \"volume\": 11 }" },
        { "improved by hand", text => text.Replace("\"Halyard/BoughtItems\":\"", "\"Halyard/BoughtItems\":\"A") },
    };

    [Theory]
    [MemberData(nameof(Accidents))]
    public void Whatever_happens_to_the_file_the_game_starts_with_the_last_good_copy(string what, Func<string, string> harm)
    {
        // Two runs are needed: the second saves 888 and leaves the save with 777 as the copy
        // before it. Only the newer file is harmed afterwards, so 777 is expected and not 888.
        foreach (int money in (int[])[777, 888])
        {
            using var before = new MenuDesk(SaveFile);
            before.Get<IStorageManager>().Money = money;
            before.World.Quit();
        }
        File.WriteAllText(SaveFile, harm(File.ReadAllText(SaveFile)));
        using var desk = new MenuDesk(SaveFile);
        Assert.Equal(777, desk.Get<IStorageManager>().Money);
        Assert.StartsWith("Your last save could not be read", MessageOf(desk));
        Assert.Single(desk.World.Log.Recent(), line => line.Text.Contains("damaged"));
        // The trouble is also noted in the file of the remote services, not just in the log and on
        // the screen.
        Assert.Contains("damaged", File.ReadAllText(Path.Combine(folder, RemoteServicesManager.FileName)));
        desk.ForgiveErrors();
        // The label only tells the cases apart in the list of tests; this line counts as its use.
        _ = what;
    }

    [Fact]
    public void A_value_that_cannot_be_written_keeps_its_old_text_and_stops_no_other()
    {
        var timers = new List<Timer> { new() { Left = 5 } };
        using (var game = new SavedGame(folder))
        {
            foreach (int money in (int[])[1500, 2000, 777_777])
            {
                game.Preferences.SaveValue("timers", timers);
                game.Preferences.SaveValue("money", money);
                // Has to finish before the next line spoils the timer, so that the first round
                // puts a good 5 on the disk.
                game.Preferences.FinishSaving();
                // JSON has no number for NaN, so the second and third rounds cannot write the
                // timers. The money must be saved all the same.
                timers[0].Left = float.NaN;
            }
            // Two rounds fail, but the complaint comes once.
            Assert.Contains("timers", Assert.Single(game.Complaints).Text);
        }
        using var again = new SavedGame(folder);
        // The default handed in holds NaN by now, so the 5 can only come from the file.
        Assert.Equal((777_777, 5), (again.Preferences.LoadValue("money", 0), again.Preferences.LoadValue("timers", timers)[0].Left));
    }

    [Fact]
    public void A_disk_that_stops_taking_saves_is_told_once_in_a_pause_and_the_way_out_promises_nothing()
    {
        using var desk = new MenuDesk(SaveFile);
        var preferences = desk.Get<IPreferenceManager>();
        desk.Click("Start");
        desk.Wait(2);
        // Nothing may be waiting to be written when the disk is blocked, or the first failure
        // would come from that.
        preferences.FinishSaving();
        // A folder under this name keeps a file from being written there, and saving fails from
        // now on.
        Directory.CreateDirectory(SaveFile + ".new");

        FailToSave(1);
        Assert.StartsWith("The game can’t be saved", MessageOf(desk));
        Assert.Equal(0, desk.World.Clock.Scale);
        desk.Press(Button.Enter);
        // The second failure is no news to the player, so no message opens.
        FailToSave(2);
        Assert.Null(MessageOf(desk));
        desk.Do(desk.Get<IMainUIController>().Exit);
        Assert.Contains(desk.Get<IYesNoView>().GetViewObject()!.AllBelow<Label>(), label => label.Text.Contains("will be lost"));
        desk.ForgiveErrors();

        // Each call sets another amount, so there is something new to save, and FinishSaving has
        // to admit that it failed.
        void FailToSave(int money) => desk.Do(() =>
        {
            desk.Get<IStorageManager>().Money = money;
            Assert.False(preferences.FinishSaving());
        });
    }

    [Theory]
    [InlineData("?!", 2)]
    [InlineData("", 1)]
    public void A_value_that_cannot_be_read_is_put_aside_and_the_others_stay_without_their_list(string list, int complaints)
    {
        using (var game = new SavedGame(folder))
        {
            game.Preferences.SaveValue("money", 900);
            game.Preferences.SaveValue("name", "Zoë");
        }
        // Writes past the game, so the names need the "Test" that SavedGame puts in front, and the
        // texts arrive as they are, without cipher.
        var save = new PreferenceStore(SaveFile, new());
        save.SetText("Testmoney", "?!");
        save.SetText("TestKeys", list);
        save.Flush();
        using (var game = new SavedGame(folder))
        {
            Assert.Equal((0, "Zoë"), (game.Preferences.LoadValue("money", 0), game.Preferences.LoadValue("name", "")));
            // One complaint is for the money; the first case adds another for the list that cannot
            // be read.
            Assert.Equal(complaints, game.Complaints.Count());
            // The unreadable text is moved to a name of its own before the default takes its
            // place.
            Assert.Equal("?!", game.World.Preferences.GetText("Testmoney.damaged"));
        }
        // The money is 0 and not the 1 given here, since the default of the run before was kept as
        // the new value.
        using (var game = new SavedGame(folder)) Assert.Equal((0, "Zoë"), (game.Preferences.LoadValue("money", 1), game.Preferences.LoadValue("name", "")));
    }

    /// <summary>
    /// Each case gives a label, the harm, the beginning of the message and the ending of the copy's
    /// name.
    /// </summary>
    public static TheoryData<string, Action<PreferenceStore>, string, string> Surprises => new()
    {
        { "one value is damaged", save => save.SetText("Halyard/BoughtItems", "?!"), "Part of your saved game was damaged", ".damaged" },
        {
            "a newer game wrote it", save =>
            {
                // The same damage as in the case above, but the higher version goes first: the
                // player is told of the newer game, and the copy is named after 99.
                save.SetInteger("Halyard/version", 99);
                save.SetText("Halyard/BoughtItems", "?!");
            },
            "This saved game comes from a newer version", ".version99"
        },
    };

    [Theory]
    [MemberData(nameof(Surprises))]
    public void What_this_game_cannot_read_is_kept_in_a_copy_and_told_once(string what, Action<PreferenceStore> surprise, string message, string ending)
    {
        // Makes a sound save first, so that the harm below is the only thing wrong with it.
        using (var before = new MenuDesk(SaveFile)) before.World.Quit();
        var save = new PreferenceStore(SaveFile, new());
        surprise(save);
        save.Flush();
        // Taken before a game sees the file, since the first start goes on to write its own save
        // there.
        byte[] whole = File.ReadAllBytes(SaveFile);

        foreach (bool isFirst in (bool[])[true, false])
        {
            using var desk = new MenuDesk(SaveFile);
            // No message gives null, which the comparison with true turns into false, as the
            // second start expects.
            Assert.Equal(isFirst, MessageOf(desk)?.StartsWith(message) == true);
            desk.ForgiveErrors();
            desk.World.Quit();
        }
        Assert.True(whole.SequenceEqual(File.ReadAllBytes(SaveFile + ending)), what);
        // A second copy would have a 2 after the ending, such as "preferences.json.damaged2". The
        // second start must not make one.
        Assert.Empty(Directory.GetFiles(folder, $"*{ending}2"));
    }

    [Fact]
    public void A_save_that_was_written_with_another_key_is_left_as_it_is()
    {
        using (var game = new SavedGame(folder)) game.Preferences.SaveValue("money", 900);
        byte[] whole = File.ReadAllBytes(SaveFile);
        // Opens the save with a key and a start vector other than those it was written with.
        using (var game = new SavedGame(folder, new CipherSettings(new byte[32], new byte[16])))
        {
            // The old value cannot be read, so this would replace 900 with 1 if the game were
            // allowed to write.
            game.Preferences.SaveValue("money", game.Preferences.LoadValue("money", 0) + 1);
            Assert.Equal((false, ReadTrouble.Unreadable), (game.Preferences.FinishSaving(), game.World.Preferences.ReadTrouble));
        }
        Assert.Equal(whole, File.ReadAllBytes(SaveFile));
        // With the usual key the save reads as before.
        using (var game = new SavedGame(folder)) Assert.Equal(900, game.Preferences.LoadValue("money", 0));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("""{ "aesKeyHex": "00 11", "ivKeyHex": "no digits" }""")]
    [InlineData("""
        {
          "aesKeyHex": "bd 02 86 6f 4f 12 f6 2a 7f 6b 75 c4 8a c9 a9 65 02 d2 19 f0 d8 46 24 a7 01 70 f9 1f f6 4b ae 82",
          "ivKeyHex": "3c 46 d3 c5 78 22 ac ae 76 85 dc f4 88 c7 75 01",
          "checkHex": "d5 14 4e b7"
        }
        """)]
    public void Cipher_settings_that_would_spoil_every_saved_value_are_refused(string? file)
    {
        // Null stands for a folder that has no such file.
        if (file != null) File.WriteAllText(Path.Combine(folder, "save-cipher.json"), file);

        // Missing, malformed and well-formed but refused settings end in the same exception, which
        // names the entry to look at.
        Assert.Contains("aesKeyHex", Assert.Throws<InvalidDataException>(() => CipherSettings.Read(new(folder))).Message);
        // The game ends then, since nothing works without its services.
        using var world = new World(content: new(folder));
        world.Scenes.Register(GlobalScene.Blueprint);
        // Loading only takes effect in the next frame, so it is the call to Frame that throws. It
        // has to pass on the message about the settings instead of hiding it.
        world.Scenes.Load(GlobalScene.Name, LoadMode.Alone);
        Assert.Contains("aesKeyHex", Assert.Throws<InvalidOperationException>(() => world.Frame(0)).Message);
    }

    /// <summary>
    /// A change set that leaves a trace: it appends both names to "path", so the text shows which
    /// steps ran and in which order.
    /// </summary>
    private sealed class Rename(string from, string to) : ChangeSet
    {
        protected override bool ApplyChanges()
        {
            // The value is changed before the exception can come. A step that fails has therefore
            // already done something, which must be undone.
            ChangeEncryptedPrefs<string>("path", path => path + from + to);
            return to != "" ? true : throw new InvalidOperationException("There is no new name.");
        }
    }

    [Fact]
    public void An_old_save_is_brought_up_to_date_step_by_step_and_a_failed_step_leaves_no_trace()
    {
        // Leaves a save of version 5 whose path is "0", since the value is set after the step has
        // run.
        using (var game = new SavedGame(folder, new Rename("", "first") { Ver = 5 })) game.Preferences.SaveValue("path", "0");
        // The steps are given out of order. Version 5 is skipped because the save has it already,
        // 6 makes "0ab", 8 makes "0abbc", and 9 fails, so the save stays at 8 without a second "c"
        // at the end.
        using (var game = new SavedGame(folder, new Rename("b", "c") { Ver = 8 }, new Rename("x", "y") { Ver = 5 }, new Rename("a", "b") { Ver = 6 },
            new Rename("c", "") { Ver = 9 }))
        {
            Assert.Equal("0abbc", game.Preferences.LoadValue("path", ""));
            Assert.Contains("version 9", Assert.Single(game.Complaints).Text);
            Assert.Equal(8, game.World.Preferences.GetInteger("Testversion"));
        }
        // The save as it was before the update is kept under its old version.
        Assert.True(File.Exists(SaveFile + ".version5"));
        // Version 9 is still due and now succeeds: "0abbc" becomes "0abbccd".
        using (var game = new SavedGame(folder, new Rename("c", "d") { Ver = 9 })) Assert.Equal("0abbccd", game.Preferences.LoadValue("path", ""));
    }

    /// <summary>Set HALYARD_KILLS for more than the few of everyday.</summary>
    [Fact]
    public void A_game_that_is_killed_while_it_saves_has_a_whole_and_recent_save()
    {
        int kills = int.TryParse(Environment.GetEnvironmentVariable("HALYARD_KILLS"), out int wanted) ? wanted : 15;
        // Three lanes share the kills: with 15, lane 0 takes 0, 3, 6, 9 and 12. Each has its own
        // folder, so no two processes write one save.
        Parallel.For(0, 3, new() { MaxDegreeOfParallelism = 3 }, lane =>
        {
            string home = Path.Combine(folder, $"{lane}");
            // A fixed seed gives a lane the same delays in each run of the test.
            var random = new Random(lane);
            for (int kill = lane; kill < kills; kill += 3)
            {
                int told = SaveAndKill(home, random.Next(40));
                using var game = new SavedGame(home);
                int found = game.Preferences.LoadValue("Purse0", 0);
                // What was told to be on the disk is there; the save under way may have made it too.
                Assert.InRange(found, told, told + 1);
                // The values are saved together, so a mixture of two steps would mean that half a
                // save had reached the disk.
                for (int i = 1; i < Saver.Purses; i++) Assert.Equal(found, game.Preferences.LoadValue($"Purse{i}", 0));
                Assert.Equal(found, game.Preferences.LoadValue("Ballast", new Dictionary<string, int>())["Item/0"]);
                Assert.Empty(game.Complaints);
            }
        });
    }

    [Fact]
    public void Saving_takes_no_time_from_the_frame()
    {
        using var game = new SavedGame(folder);
        var items = Enumerable.Range(0, 3000).ToDictionary(i => $"Item/{i}", i => i);
        double[] times = new double[31];
        for (int run = 0; run < times.Length; run++)
        {
            // Handing over the values is not timed; only the start of the saving and the frame
            // after it are.
            game.Preferences.SaveValue("items", items);
            for (int i = 0; i < 300; i++) game.Preferences.SaveValue($"Value{i}", run);
            long begun = Stopwatch.GetTimestamp();
            game.Preferences.EmergencySave();
            game.World.Frame(0);
            times[run] = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        }
        // Sorted, so that the middle one of 31, at index 15, is the median.
        Array.Sort(times);
        TestContext.Current.TestOutputHelper!.WriteLine($"{times[15]:0.000} ms, at worst {times[^1]:0.000} ms");
        // Other programs take the machine away now and then, so one run says nothing.
        Assert.InRange(times[15], 0, 1);
    }

    /// <summary>
    /// Null while no message is open, so a test can check for silence as well as for the words.
    /// </summary>
    private static string? MessageOf(MenuDesk desk)
        => desk.Get<IMessageView>() is var view && view.IsActive() ? view.GetViewObject()!.FindBelow<Label>()!.Text : null;

    /// <summary>The last step that the process said was safe.</summary>
    private static int SaveAndKill(string home, int milliseconds)
    {
        // Starts the program of the tests a second time, as the game that saves. Its output is the
        // only way it tells how far it has come.
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        // Under the dotnet host the path is that of the host, which needs the assembly as its
        // argument.
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet") start.ArgumentList.Add(typeof(Saver).Assembly.Location);
        start.Environment[Saver.FolderVariable] = home;
        using var saver = Process.Start(start)!;
        // Waits for the first finished save, so the delay does not count the time the process
        // takes to start. If the output ends before that, there is nothing to compare with.
        string last = saver.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The game that saves did not start.");
        Thread.Sleep(milliseconds);
        // Lines written before the kill are still in the pipe. They have to be read to the end, or
        // the step returned would be too old and the check of told + 1 would fail.
        saver.Kill();
        while (saver.StandardOutput.ReadLine() is { } line) last = line;
        return int.Parse(last);
    }
}
