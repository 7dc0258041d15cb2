/*
 * Runs whole sessions in the shared offscreen window to test scripts, options, failures,
 * recordings and the start and end of a game. A test parses a command line, starts a Session with
 * it and drives that with a ScriptPlayer, which works through lines of text, or with a LivePlayer,
 * one frame at a time. The outcome is read from the world, from a thrown exception or from files
 * in a temporary folder. xUnit makes a new instance for each case, so a folder belongs to one
 * case, while the window passes from case to case.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Halyard.Desktop.Playing;
using Halyard.Engine.Input;
using Halyard.Engine.Logging;
using Halyard.Engine.Objects;
using Halyard.Engine.Sound;

namespace Halyard.Desktop.Tests.Playing;

[Collection(WindowTests.Name)]
public sealed class ScriptTests(OneWindow one) : IDisposable
{
    /// <summary>
    /// Saves, scripts, recordings and crash reports land here. As it starts empty for each case, a
    /// test can count the crash reports in it.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("halyard-scripts-").FullName;

    /// <summary>
    /// The sessions are disposed when a test method returns, which is before this runs, so they
    /// have let go of their files by then. The window belongs to the fixture and stays.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("wait 0.5\nhold W+Shift 1 # runs\npress Space\nlook 90 -10\nexpect time >= 1.5\nexpect mode == \"Clips\"\nexpect paused != true", null)]
    [InlineData("wait 0.1\n\nexpect time > 5", "line 3: expect time > 5")]
    [InlineData("expect hero.health > 0", "has no \"hero.health\"")]
    [InlineData("press Spaec", "no key or button \"Spaec\"")]
    [InlineData("click \"NOWHERE\"", "no control \"NOWHERE\"")]
    [InlineData("cheat frobnicate", "no command \"frobnicate\"")]
    [InlineData("jump", "no action \"jump\"")]
    [InlineData("until time >= 0.5 1\nexpect time < 0.52\nwatch 0.02\ncheat date +25\nexpect date == 2027-03-02T10:00Z", null)]
    [InlineData("until time > 5 0.5", "After 0.5 seconds: time is 0.5")]
    [InlineData("stick Middle 1", "no stick \"Middle\"")]
    [InlineData("wait", "word is missing")]
    [InlineData("look 1e30 0", "at most 100000")]
    [InlineData("shot .", "denied")]
    public void A_script_plays_or_names_the_line_that_failed(string script, string? complaint)
    {
        string file = Path.Combine(folder, "test.play");
        File.WriteAllText(file, script);
        // Cheats need --dev, and --save keeps what the session writes within the folder of this
        // case.
        using var session = new Session(Options.Parse(["--offscreen", "--dev", "--mode", "Clips", "--save", folder, "--play", file]), one.Window, new Log());
        var player = new ScriptPlayer(session, 60, TextWriter.Null);
        if (complaint == null) player.Play(file);
        else Assert.Contains(complaint, Assert.Throws<ScriptException>(() => player.Play(file)).Message);
    }

    [Fact]
    public void A_script_with_cheats_fails_for_whoever_is_no_developer()
    {
        // "none" is not read as a script here, since the lines are handed to Play directly. The
        // option still matters: it makes this a scripted session, which treats failures otherwise
        // than a player's.
        using var session = new Session(Options.Parse(["--offscreen", "--mode", "Clips", "--save", folder, "--play", "none"]), one.Window, new Log());
        var player = new ScriptPlayer(session, 60, TextWriter.Null);
        Assert.Contains("--dev", Assert.Throws<ScriptException>(() => player.Play(["cheat date +25"], "test")).Message);
    }

    /// <summary>
    /// Were the next option taken for a value, "--save --offscreen" would save to a folder of that
    /// name and open a visible window.
    /// </summary>
    [Theory]
    [InlineData("--save", "")]
    [InlineData("--save", "--offscreen")]
    [InlineData("--play", " ")]
    public void An_option_takes_neither_nothing_nor_the_next_option_for_its_value(string option, string value)
        => Assert.Equal($"{option} needs a value.", Assert.Throws<ArgumentException>(() => Options.Parse([option, value])).Message);

    /// <summary>
    /// Fails in the first frame that runs it. The world counts that once, however many frames
    /// follow, so a test adds a new one for each failure that it wants.
    /// </summary>
    private sealed class Clumsy : Component
    {
        protected override void OnFrame() => throw new InvalidOperationException("It slipped.");
    }

    [Fact]
    public void An_error_ends_a_script_at_its_line_but_a_players_game_only_when_it_comes_ten_times_in_a_row()
    {
        using (var session = new Session(Options.Parse(["--offscreen", "--mode", "Clips", "--save", folder, "--play", "none"]), one.Window, new Log()))
        {
            session.World.Scenes.Active.AddObject("Thing").Add(new Clumsy());
            var player = new ScriptPlayer(session, 60, TextWriter.Null);
            Assert.Contains("line 2: wait 1\nA part of the game has failed: It slipped.",
                Assert.Throws<ScriptException>(() => player.Play(["# Nothing", "wait 1"], "test")).Message);
        }

        // Without --play and --dev this is a player's game, which outlives single failures.
        using var game = new Session(Options.Parse(["--offscreen", "--mode", "Clips", "--save", folder]), one.Window, new Log());
        var (live, things) = (new LivePlayer(game), game.World.Scenes.Active.AddObject("Things"));
        things.Add(new Clumsy());
        // One failure and 29 frames without any: the game goes on, and the row of failures is
        // broken.
        for (int i = 0; i < 30; i++) live.Frame(0.02);
        Assert.Equal(1, game.World.Failures.Count);
        Assert.Contains("It slipped.", File.ReadAllText(Assert.Single(Directory.GetFiles(folder, "halyard-crash-*"))));
        // Each turn adds one failure. The count of 11 below, 1 from before and 10 from here, shows
        // that the exception came with the tenth and not sooner.
        Assert.Throws<GameFailedException>(() =>
        {
            for (int i = 0; i < 10; i++)
            {
                things.Add(new Clumsy());
                live.Frame(0.02);
            }
        });
        Assert.Equal(11, game.World.Failures.Count);
    }

    [Fact]
    public void A_log_that_goes_on_does_not_keep_a_game_that_has_ended()
    {
        var log = new Log();
        var ended = PlayFor(log);
        // The last game may live on until the next begins.
        PlayFor(log);
        // Finalizers and other threads may hold the world a little longer, so this tries up to 20
        // times, for some 0.4 seconds, before it counts as kept.
        for (int i = 0; i < 20 && ended.IsAlive; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            Thread.Sleep(20);
        }
        Assert.False(ended.IsAlive);
        // This use keeps the log reachable during the collections above. Without it the log could
        // be collected together with the world, and the test would pass even if the log held on to
        // it.
        log.Info("There is still a log.");
    }

    /// <summary>
    /// Not inlined, so that no variable of the caller's frame refers to the session or its world
    /// once this has returned.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference PlayFor(Log log)
    {
        using var game = new Session(Options.Parse(["--offscreen", "--dev", "--mode", "Clips", "--save", folder, "--play", "none"]), one.Window, log);
        new ScriptPlayer(game, 60, TextWriter.Null).Play(["wait 0.1"], "test");
        return new(game.World);
    }

    [Theory]
    [InlineData("--services off", true)]
    [InlineData("--play none", false)]
    [InlineData("--dev", false)]
    public void Only_a_players_game_outlives_a_thread_that_fails(string mode, bool goesOn)
    {
        // Split into single arguments, as a command line would bring them: "--services off"
        // becomes two.
        using var game = new Session(Options.Parse(["--offscreen", "--mode", "Clips", "--save", folder, .. mode.Split(' ')]), one.Window, new Log());
        Assert.Equal(goesOn, game.Forgives(new InvalidOperationException("It slipped.")));
        new LivePlayer(game).Frame(0.02);
        Assert.Equal(goesOn ? 1 : 0, game.World.Failures.Count);
        Assert.Equal(goesOn ? 1 : 0, Directory.GetFiles(folder, "halyard-crash-*").Length);
    }

    [Fact]
    public void A_drag_moves_the_pointer_evenly_with_the_button_down_while_other_keys_stay()
    {
        using var session = new Session(Options.Parse(["--offscreen", "--mode", "Clips", "--save", folder, "--play", "none"]), one.Window, new Log());
        var (input, seen) = (session.World.Input, new List<string>());
        // Notes one entry for each update of the input. Dividing by the scale of the interface
        // gives the units in which the script names its places.
        input.Updated += () => seen.Add(
            $"{input.Pointer.X / session.World.Interface.Scale:0}{(input.IsHeld(Button.MouseLeft) ? " down" : "")}{(input.IsHeld(Button.W) ? " W" : "")}");
        var player = new ScriptPlayer(session, 10, TextWriter.Null);
        player.Play(["wait 0.1"], "test");
        // The updates of the first wait do not belong to the drag.
        seen.Clear();

        player.Play(["down W", "drag 300 90 600 90 0.3", "up W"], "test");

        // At 10 steps a second 0.3 seconds are 3 steps, so 300 units become 100 a step. The
        // pointer arrives before the button goes down and rests at 600 when it comes up.
        Assert.Equal(["300 W", "300 down W", "400 down W", "500 down W", "600 down W", "600 W", "600"], seen);
    }

    [Fact]
    public void A_tap_presses_and_releases_the_key_for_some_seconds()
    {
        using var session = new Session(Options.Parse(["--offscreen", "--mode", "Clips", "--save", folder, "--play", "none"]), one.Window, new Log());
        var (input, taps, wasHeld) = (session.World.Input, 0, false);
        input.Updated += () =>
        {
            // Counts the changes from released to held, so a key that stays down for several
            // updates is one tap. Two seconds give 12 of them, one in ten steps.
            if (input.IsHeld(Button.Space) && !wasHeld) taps++;
            wasHeld = input.IsHeld(Button.Space);
        };
        new ScriptPlayer(session, 60, TextWriter.Null).Play(["tap Space 2"], "test");
        Assert.Equal((12, false), (taps, wasHeld));
    }

    [Fact]
    public void A_recording_lasts_as_long_as_its_script_and_names_what_is_heard()
    {
        string file = Path.Combine(folder, "test.wav");
        var options = Options.Parse(["--offscreen", "--dev", "--mode", "Clips", "--save", folder, "--play", "none", "--record", file]);
        using (var session = new Session(options, one.Window, new Log()))
            new ScriptPlayer(session, 50, TextWriter.Null).Play(["wait 0.5", "cheat sound UI/ButtonClick", "wait 1"], "test");

        // The samples are read as floats from byte 58 on.
        var samples = MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(file).AsSpan(58));
        // A second has two floats for each tick of the rate, whereas the list beside the recording
        // counts ticks: half a second is Rate floats here and Rate / 2 there.
        const int second = 2 * SoundClip.Rate;
        Assert.InRange(samples.Length, 1.5 * second, 1.55 * second);
        // Nothing sounds before the cheat at half a second, so the samples up to there are exactly
        // zero.
        Assert.False(samples[..(second / 2)].ContainsAnyExcept(0f));
        Assert.True(samples.ContainsAnyExceptInRange(-0.01f, 0.01f));
        string[] list = File.ReadAllLines(file + ".csv");
        Assert.Contains($"#{SoundClip.Rate / 2},cheat sound UI/ButtonClick", list);
        Assert.Contains(list, line => line.Contains("ui/button_click"));
        Assert.Throws<ArgumentException>(() => Options.Parse(["--record", file]));
    }

    [Fact]
    public void Scripts_have_a_fixed_seed_and_date_unless_told_and_players_have_neither()
    {
        Assert.Equal(Start("--play", "none"), Start("--play", "none"));
        Assert.Equal(Start("--seed", "7").Drawn, Start("--play", "none", "--seed", "7").Drawn);
        Assert.NotEqual(Start("--seed", "7").Drawn, Start("--seed", "8").Drawn);
        Assert.NotEqual(Start().Drawn, Start().Drawn);
        // 09:00 at two hours ahead of UTC is 07:00 UTC.
        Assert.Equal(new(2030, 5, 6, 7, 0, 0, TimeSpan.Zero), Start("--date", "2030-05-06T09:00+02:00").Date);
        // The arguments are evaluated from left to right, so the upper bound is taken after the
        // game has its date.
        Assert.InRange(Start().Date, DateTimeOffset.UtcNow.AddHours(-1), DateTimeOffset.UtcNow);

        // Starts a world with these arguments and returns the first number that its "Sound"
        // generator draws, which depends on the seed, and the date of its calendar.
        static (float Drawn, DateTimeOffset Date) Start(params string[] arguments)
        {
            using var test = TestWorld.Of(log => Options.Parse(arguments).MakeLauncher().Start("Clips", log));
            return (test.World.RandomFor("Sound").Next(), test.World.Calendar.GetUtcNow());
        }
    }
}
