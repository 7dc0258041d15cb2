/*
 * Plays the city frame by frame with a seeded random player until the game clock reaches the
 * wanted minutes. In each round the player acts first, by Play or by Choose when there is no play,
 * then the yard runs one frame, then the checks follow. A change of scene replaces the overseer,
 * while the counts of frames and cuts go on over all scenes. A logged error, too long a pause, too
 * many cut frames or an exception ends the test, and the seed and the player's story are told
 * before it fails.
 */
using Halyard.Engine.Logging;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Mission.Player;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Soak;

/// <summary>Everything meets everything. HALYARD_SOAK_MINUTES=600 plays ten hours, HALYARD_SEEDS=10 with ten players.</summary>
public sealed class SoakTests(ITestOutputHelper output)
{
    /// <summary>
    /// Tallies are considered only at a tell, so their interval has to be a multiple of the one
    /// between tells.
    /// </summary>
    private const int FramesPerSecond = 20, MinutesBetweenTells = 5, MinutesBetweenTallies = 30;

    /// <summary>Seconds after which some key must have brought him back from a menu, a talk or a film.</summary>
    private const double LongestPause = 300;

    [Theory, NeedsCity]
    [MemberData(nameof(RandomHandsTests.Seeds), MemberType = typeof(RandomHandsTests))]
    public void Whatever_a_player_does_the_game_goes_on(int seed)
    {
        // An absent or unreadable number gives ten minutes.
        double minutes = double.TryParse(Environment.GetEnvironmentVariable("HALYARD_SOAK_MINUTES"), out double wanted) ? wanted : 10;
        using var yard = Yard.City(FramesPerSecond);
        var (world, live) = (yard.World, yard.World.Companion<LiveContexts>());
        // The world draws its own chances, so it gets the seed as well as the player.
        world.Random.Seed(seed);
        var player = new RandomPlayer(yard, seed);
        var canvases = yard.Find<ICanvasManager>();
        BindoraContext? mission = null;
        Overseer? overseer = null;
        var (paused, lastTell) = (0.0, 0);
        int frames = 0;
        Dictionary<string, int> met = [];
        Tally? first = null;
        try
        {
            while (world.Clock.Now < minutes * 60)
            {
                // Without a hero the overseer stays null, so the frames of such a scene count as a
                // pause.
                if (live.Scene != mission)
                {
                    mission = live.Scene;
                    bool hasHero = mission?.GetBeans<IPlayerManager>().Any() == true;
                    if (hasHero) yard.MeetHero();
                    overseer = hasHero ? new(yard, mission!) : null;
                    player.Note($"now in {world.Report.Take("mode")["mode"]}");
                }
                bool isPlaying = overseer != null && canvases.IsSceneView && world.Clock.Scale > 0;
                // The first frame of a pause makes this 0.05, one frame, by which Choose knows to
                // clear the choices of the last pause.
                paused = isPlaying ? 0 : paused + 1.0 / FramesPerSecond;
                if (isPlaying) player.Play(1.0 / FramesPerSecond);
                else player.Choose(1.0 / FramesPerSecond, paused);
                yard.Frame();
                Assert.True(paused < LongestPause, $"The game does not go on, on screen {world.Report.Take("screen")["screen"]}");
                Assert.True(world.Log.Errors == 0, $"{world.Log.Recent().FirstOrDefault(line => line.Severity == Severity.Error)}");
                // The frame may have changed the scene, and the overseer still belongs to the old
                // one until the next round.
                if (isPlaying && live.Scene == mission)
                {
                    // CutFrames is a running count, so the difference is what this check added; a
                    // mode without cuts is still listed, with 0.
                    int cutBefore = overseer!.CutFrames;
                    overseer.Check();
                    frames++;
                    met[yard.Actor] = met.GetValueOrDefault(yard.Actor) + overseer.CutFrames - cutBefore;
                }
                if (world.Clock.Now < (lastTell + MinutesBetweenTells) * 60) continue;
                lastTell += MinutesBetweenTells;
                // It takes seconds, and only hours show what grows.
                var tally = minutes >= 60 && lastTell % MinutesBetweenTallies == 0 ? new Tally(world) : null;
                Tell($"{lastTell} min, {GC.GetTotalMemory(true) >> 20} MB of {Environment.WorkingSet >> 20}, {world.Report.Take("mode")["mode"]}, {yard.Actor}, "
                    + $"{tally}{world.Report.Take("counts")["counts"]!.ToJsonString()}");
                // The tally of the first full hour becomes the base, so growth shows from the
                // second hour on.
                if (tally == null || lastTell % 60 != 0) continue;
                first ??= tally;
                foreach (string growth in tally.GrowthSince(first)) Tell(growth);
            }
            // 60 cut frames of 12000, which is ten minutes at 20 a second, make 0.5. Without any
            // frame of play this is NaN, which fails the range below.
            double cut = 100.0 * met.Values.Sum() / frames;
            Tell($"The picture cut into something in {cut:0.000} % of {frames} frames. These are the frames in each control mode: "
                + string.Join(", ", met.OrderByDescending(mode => mode.Value).Select(mode => $"{mode.Key} {mode.Value}")));
            // With a tank right behind his bike the eye has no room but in the bike. Some seconds of that make half a per cent of ten minutes.
            Assert.InRange(cut, 0, 1);
        }
        catch (Exception error)
        {
            string warnings = string.Join('\n', world.Log.Recent().Where(line => line.Severity > Severity.Info));
            // Not as the message of the failure: the yard's own, about logged errors, would hide it.
            Tell($"Seed {seed}, {world.Clock.Now:0.00} s: {error.Message}\n{player.Story}\n{warnings}\n{world.Report.Take().ToJsonString()}");
            throw;
        }

        void Tell(string line)
        {
            output.WriteLine(line);
            Console.WriteLine(line);
        }
    }
}
