/*
 * Spoils single lines in a temporary copy of the content folder and sees whether the content check
 * notices. For one seed the test draws a slip, writes it into the copy, runs the check and then
 * restores the file, so that the slips do not pile up. Slips that the check lets pass are kept,
 * written back together and played with in a city. Both halves report to the same list of faults,
 * which is asserted empty only at the end, so one run tells them all.
 */
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Launch;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;
using Halyard.Game.Tests.Soak;

namespace Halyard.Game.Tests.Content;

/// <summary>
/// Single slips in authored files, drawn at random: the content check tells them, or the game plays on with them. HALYARD_SLIPS=300 tries so many of each
/// seed.
/// </summary>
public sealed class SlipTests(ITestOutputHelper output) : IDisposable
{
    private const int FramesPerSecond = 20, MostSecondsOfCheck = 120;

    private readonly string folder = Directory.CreateTempSubdirectory("halyard-slips-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory, NeedsCity]
    [MemberData(nameof(RandomHandsTests.Seeds), MemberType = typeof(RandomHandsTests))]
    public async Task A_slip_is_told_with_its_file_or_does_no_harm(int seed)
    {
        // Without the variable, or when it does not parse as a whole number, ten slips are tried
        // for each seed.
        int count = int.TryParse(Environment.GetEnvironmentVariable("HALYARD_SLIPS"), out int wanted) ? wanted : 10;
        var (random, original, content) = (new Random(seed), ContentFolder.Find().Root, new ContentFolder(folder));
        // Copy is a lazy iterator, so it is this spread into an array that makes the copying
        // happen before the first slip is drawn.
        string[] files = [.. Copy(original)];
        List<Slip> passed = [];
        List<string> faults = [];
        for (int i = 0; i < count; i++)
        {
            // The line is drawn from the original folder, while Write changes the copy.
            var slip = Draw(random, files, original);
            Write([slip]);
            var found = await Check(content);
            // An empty list means the slip passed and goes on to be played. Otherwise a single
            // fault that tells of a broken check or names no content file is enough to fail, even
            // if the others name one.
            if (found.Count == 0) passed.Add(slip);
            // Who misses a line of one file may be told in another, but some file must be named.
            else if (found.FirstOrDefault(fault => fault.Contains("broke off") || !fault.Contains("content/")) is { } fault) Tell($"{slip}\n   {fault}");
            // Write reads the copy, so without this step the next check would still meet this
            // slip, and the play would start with those that had already been told.
            File.Copy(Path.Combine(original, slip.File), Path.Combine(folder, slip.File), overwrite: true);
        }
        output.WriteLine($"{passed.Count} of {count} passed the check:\n{string.Join('\n', passed)}");
        Play(content, passed, seed, Tell);
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Tell(string fault)
        {
            faults.Add(fault);
            Console.WriteLine(fault);
        }
    }

    private static async Task<IReadOnlyList<string>> Check(ContentFolder content)
    {
        try
        {
            // The check runs on another thread so that the wait can end after 120 seconds. The
            // timeout becomes a "broke off" fault below, while a cancelled test run passes through
            // as an exception.
            return await Task.Run(() => ContentCheck.Run(content)).WaitAsync(TimeSpan.FromSeconds(MostSecondsOfCheck), TestContext.Current.CancellationToken);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            return [$"The check broke off: {error}"];
        }
    }

    /// <summary>Plays with all slips at once: first the quests that have one, then anything, a second for each.</summary>
    private void Play(ContentFolder content, List<Slip> slips, int seed, Action<string> tell)
    {
        // Another plan would be another city, which takes minutes to build.
        slips = [.. slips.Where(slip => !slip.File.StartsWith("city/")).DistinctBy(slip => (slip.File, slip.Number))];
        // For two slips in the same line only the first is kept, as the later one would overwrite
        // it. This must come before the yard is made from the folder.
        Write(slips);
        using var yard = Yard.City(content, line =>
        {
            if (line.Severity == Severity.Error) tell($"In play: {line}");
        });
        foreach (string help in (string[])["freeze health on", "level 20", "give Kick"]) yard.Cheat(help);
        var trial = new QuestTrial(yard, output);
        var book = yard.Find<IGlobalQuestManager>().Book;
        // A quest is named by its path without folder and ending: "quests/A/B.json" gives "A/B".
        // Distinct plays a quest once, however many slips its file has.
        foreach (string quest in slips.Where(slip => slip.File.StartsWith("quests/")).Select(slip => slip.File["quests/".Length..^".json".Length]).Distinct())
        {
            // Whoever leaves the city takes the yard with him.
            if (book.Find(quest) is { } record && book.LineOf(quest)?.GameMode == GameModeType.GlobalGame && !TaskKinds.Has<RunGameModeTask>(record.TasksTemplate))
                trial.Play(record);
        }
        foreach (string fault in trial.Faults) tell(fault);
        var player = new RandomPlayer(yard, seed);
        // With 20 frames a second, 3 slips left after the filter give 60 frames of 0.05 seconds.
        // Paused frames count towards these too.
        for (int frame = 0; frame < slips.Count * FramesPerSecond; frame++)
        {
            if (yard.IsPaused) player.Choose(1.0 / FramesPerSecond, 0);
            else player.Play(1.0 / FramesPerSecond);
            yard.Frame();
        }
    }

    /// <summary>
    /// Draws again, file included, until the line is neither empty nor a comment and the slip
    /// really changes it.
    /// </summary>
    private static Slip Draw(Random random, string[] files, string original)
    {
        while (true)
        {
            // Every subject as often as any, and then every file.
            string part = files[random.Next(files.Length)].Split('/')[0];
            string[] within = random.Next(2) == 0 ? files : [.. files.Where(file => file.Split('/')[0] == part)];
            string file = within[random.Next(within.Length)];
            string[] lines = File.ReadAllLines(Path.Combine(original, file));
            int number = random.Next(lines.Length);
            if (lines[number].Length > 0 && !lines[number].TrimStart().StartsWith("//") && Slip.Draw(file, number, lines[number], random) is { } slip) return slip;
        }
    }

    private void Write(IEnumerable<Slip> slips)
    {
        foreach (var file in slips.GroupBy(slip => slip.File))
        {
            string path = Path.Combine(folder, file.Key);
            string[] lines = File.ReadAllLines(path);
            // A doubled line stays one element with a line break inside, so the numbers of the
            // other slips in the file still hold.
            foreach (var slip in file) lines[slip.Number] = slip.Line;
            // Bytes are written because Encode puts a lone 0xE9 where the marker stands, which is
            // not valid UTF-8.
            File.WriteAllBytes(path, Slip.Encode(lines));
        }
    }

    /// <summary>Copies the texts and links to all else; returns the names of the texts.</summary>
    private IEnumerable<string> Copy(string original)
    {
        // The ordinal order gives a seed the same files at the same indexes whatever order the
        // file system lists them in.
        foreach (string file in Directory.EnumerateFiles(original, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            // Forward slashes let the tests for "city/" and "quests/" work on Windows as well.
            string name = Path.GetRelativePath(original, file).Replace('\\', '/'), copy = Path.Combine(folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            // Linked files are not returned, so no slip is drawn for them and Write does not reach
            // through a link into the original.
            if (Path.GetExtension(file) is not (".csv" or ".json" or ".txt")) File.CreateSymbolicLink(copy, file);
            else
            {
                File.Copy(file, copy);
                yield return name;
            }
        }
    }
}
