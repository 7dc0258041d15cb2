/*
 * Checks that saved preferences survive damage, locks, crashes, missing folders, links and a disk
 * that refuses. Each test works in its own temporary folder. It saves through one store, harms the
 * files by hand, and opens another store on the same path, which stands for the next start of the
 * game. The endings beside the main file matter: .last holds the version before, .new one being
 * written, and .damaged or .unread what was put aside. The log is shared by all stores of a test,
 * so its errors add up.
 */
using Halyard.Engine.Logging;
using Halyard.Engine.Preferences;

namespace Halyard.Engine.Tests.Preferences;

public sealed class PreferenceTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("halyard-preferences-");
    private readonly Log log = new();

    /// <summary>
    /// The folder "saves" does not exist at first, so the first flush has to make it. The name
    /// hides the Path class, which is why that is written out in full elsewhere.
    /// </summary>
    private string Path => System.IO.Path.Combine(folder.FullName, "saves", "preferences");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void Values_come_back_and_missing_ones_are_empty()
    {
        var store = Open();
        store.SetText("Name", "Zoë \"Ace\"\n");
        store.SetInteger("Level", -12);
        store.SetInteger("Gone", 1);
        store.Delete("Gone");
        Assert.True(store.Flush());
        var again = Open();
        Assert.Equal(("Zoë \"Ace\"\n", -12), (again.GetText("Name"), again.GetInteger("Level")));
        // A value asked for as the wrong kind counts as missing: Level is a number, so its text is
        // empty.
        Assert.Equal(("", 0, "", 0), (again.GetText("Gone"), again.GetInteger("Gone"), again.GetText("Level"), again.GetInteger("Name")));
        Assert.False(again.Has("Gone"));
        Assert.Equal(0, log.Errors);
    }

    /// <summary>
    /// The first three break the file itself. The last two go through Exchange, so the check is
    /// right and the contents alone are wrong.
    /// </summary>
    public static TheoryData<string, Action<string>> Accidents => new()
    {
        { "cut off", path => File.WriteAllBytes(path, File.ReadAllBytes(path)[..^5]) },
        { "one letter changed", path => File.WriteAllText(path, File.ReadAllText(path).Replace("new", "now")) },
        { "empty", path => File.WriteAllText(path, "") },
        { "whole, with a value that no version of the game has written", path => Exchange(path, """{"Save":1.5}""") },
        { "whole, but no list of values", path => Exchange(path, "[]") },
    };

    [Theory]
    [MemberData(nameof(Accidents))]
    public void A_damaged_file_is_put_aside_and_the_last_good_one_takes_its_place(string what, Action<string> harm)
    {
        var store = Open();
        store.SetText("Save", "old");
        store.Flush();
        store.SetText("Save", "new");
        // The second flush leaves "new" in the main file and "old" in the copy beside it.
        store.Flush();
        harm(Path);
        // Read before the next opening, because that moves the damaged file away.
        byte[] damaged = File.ReadAllBytes(Path);

        Assert.Equal("old", Open().GetText("Save"));
        Assert.Contains(Path, Assert.Single(log.Recent()).Text);
        Assert.True(damaged.SequenceEqual(File.ReadAllBytes(Path + ".damaged")), $"{what}: the damaged file is kept as it was");

        // With both versions gone the game starts afresh, and still loses nothing.
        File.WriteAllText(Path + ".last", "?");
        var afresh = Open();
        Assert.Equal(("", ReadTrouble.Damaged), (afresh.GetText("Save"), afresh.ReadTrouble));
        Assert.True(File.Exists(Path + ".damaged2"));
    }

    [Fact]
    public void A_file_that_is_locked_at_the_start_gives_way_to_its_copy_and_is_never_written_over()
    {
        SaveInTurn(Open(), "old", "new");
        byte[] newest = File.ReadAllBytes(Path);
        PreferenceStore store;
        // The lock is held during the opening alone. Later saves could reach the newest file, and
        // have to put it aside as .unread instead of replacing it.
        using (Lock(Path)) store = Open();
        Assert.Equal(("old", ReadTrouble.OlderCopy), (store.GetText("Save"), store.ReadTrouble));

        SaveInTurn(store, "later", "latest");
        Assert.Equal("latest", Open().GetText("Save"));
        Assert.Equal(newest, File.ReadAllBytes(Path + ".unread"));
    }

    [Fact]
    public void Where_the_copy_is_locked_too_nothing_is_written_and_the_next_start_has_it_all()
    {
        SaveInTurn(Open(), "old", "new");
        PreferenceStore store;
        using (Lock(Path))
        using (Lock(Path + ".last")) store = Open();

        // Neither file could be read, so saving has to fail even though the locks are gone by now.
        // Otherwise the empty store would replace "new".
        SaveInTurn(store, "a new", "beginning");
        Assert.Equal((ReadTrouble.Unreadable, true), (store.ReadTrouble, store.IsFailing));
        Assert.Equal("new", Open().GetText("Save"));
    }

    [Fact]
    public void A_crash_in_the_middle_of_writing_loses_nothing()
    {
        var store = Open();
        store.SetInteger("Step", 1);
        store.Flush();
        // The main file is whole here, so the half-written one beside it must not be preferred.
        File.WriteAllText(Path + ".new", "half a fi");
        Assert.Equal(1, Open().GetInteger("Step"));

        // Between the two moves the newest version has no old name any more and not yet its own.
        store.SetInteger("Step", 2);
        store.Flush();
        // The copy still holds step 1 and .new holds step 2, so reading the copy first would lose
        // a step.
        File.Move(Path, Path + ".new", overwrite: true);
        store = Open();
        Assert.Equal(2, store.GetInteger("Step"));

        // The next write may be cut off as well, so the one before it has to be whole somewhere else.
        store.SetInteger("Step", 3);
        store.Flush();
        File.Delete(Path);
        Assert.Equal(2, Open().GetInteger("Step"));
        Assert.Equal(0, log.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_folder_that_vanishes_in_play_is_made_again_with_all_that_was_saved(bool afterCrash)
    {
        SaveInTurn(Open(), "old");
        if (afterCrash) File.Move(Path, Path + ".new");
        var store = Open();
        // The store is open already, so what it has in memory is all that is left. The flush has
        // to write Save too, though only Name was changed.
        Directory.Delete(store.Folder!, recursive: true);
        store.SetText("Name", "Zoë");
        Assert.True(store.Flush());
        Assert.Equal(("old", "Zoë"), (Open().GetText("Save"), Open().GetText("Name")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_link_to_a_save_elsewhere_stays_a_link(bool leadsSomewhere)
    {
        if (OperatingSystem.IsWindows()) Assert.Skip("Links need rights there.");
        string target = System.IO.Path.Combine(folder.FullName, "cloud", "preferences");
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(Path)!);
        // In the other case the link points at a file that does not exist. The store then starts
        // empty, and saving creates the target.
        if (leadsSomewhere) SaveInTurn(new(target, log), "old");
        File.CreateSymbolicLink(Path, target);
        var store = Open();
        Assert.Equal((leadsSomewhere ? "old" : "", System.IO.Path.GetDirectoryName(Path)), (store.GetText("Save"), store.Folder));

        SaveInTurn(store, "new", "newer");
        // Replacing the main file by a move would turn the link into a plain file and leave the
        // target old.
        Assert.Equal((target, "newer"), (new FileInfo(Path).LinkTarget, new PreferenceStore(target, log).GetText("Save")));
    }

    [Fact]
    public void A_full_or_forbidden_disk_is_told_and_tried_again()
    {
        var store = Open();
        store.SetInteger("Money", 5);
        // A file with the name of the folder keeps the folder from being made.
        File.WriteAllText(System.IO.Path.Combine(folder.FullName, "saves"), "in the way");
        // The second flush runs because the first returns false. Both have to fail, yet the log
        // gets a single error.
        Assert.False(store.Flush() || store.Flush());
        Assert.Equal((1, true), (log.Errors, store.IsFailing));
        File.Delete(System.IO.Path.Combine(folder.FullName, "saves"));
        Assert.True(store.Flush());
        Assert.Equal((5, false), (Open().GetInteger("Money"), store.IsFailing));
    }

    [Fact]
    public void A_save_that_the_disk_would_refuse_is_told_before_anything_changes()
    {
        SaveInTurn(Open(), "old");
        Assert.Single(folder.GetFiles("*", SearchOption.AllDirectories));
        // Folders with these names keep files from being written there. No value is changed before
        // the flush, so the trouble has to show without one.
        foreach (string ending in new[] { ".trial", ".new" }) Directory.CreateDirectory(Path + ending);
        var store = Open();
        store.Flush();
        Assert.True(store.IsFailing);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_copy_that_the_disk_refuses_is_made_before_the_next_write(bool isNewestDamaged)
    {
        SaveInTurn(Open(), "old", "new");
        if (isNewestDamaged) File.WriteAllText(Path, "?");
        // The copy has to hold what the store could read at its start, which is the older version
        // when the newest is damaged.
        byte[] found = File.ReadAllBytes(isNewestDamaged ? Path + ".last" : Path);
        var store = Open();
        var inTheWay = Directory.CreateDirectory(Path + ".kept.part");
        store.KeepCopy(".kept");
        // While the copy cannot be made, this save has to fail, since writing on could push out
        // the version to be kept.
        SaveInTurn(store, "later");
        Assert.True(store.IsFailing);

        inTheWay.Delete();
        SaveInTurn(store, "latest", "the very latest");
        // Two more saves have gone through by now, so equal bytes show that the copy was made
        // before them.
        Assert.Equal(found, File.ReadAllBytes(Path + ".kept"));
        Assert.Equal("the very latest", Open().GetText("Save"));
    }

    [Fact]
    public void Many_threads_may_write_and_flush_at_once()
    {
        var store = Open();
        Parallel.For(0, 8, thread =>
        {
            for (int i = 0; i < 50; i++)
            {
                store.SetInteger($"{thread}/{i}", i);
                if (i % 10 == 0) store.Flush();
            }
        });
        store.Flush();
        var again = Open();
        // Eight threads wrote 50 values each: 137 stands for the key 2/37, which holds 37.
        for (int i = 0; i < 400; i++) Assert.Equal(i % 50, again.GetInteger($"{i / 50}/{i % 50}"));
        Assert.Equal(0, log.Errors);
    }

    /// <summary>As a virus scanner does.</summary>
    private static FileStream Lock(string file) => new(file, FileMode.Open, FileAccess.Read, FileShare.None);

    /// <summary>Puts another text into the file, with the right check over it.</summary>
    private static void Exchange(string path, string text)
    {
        new SafeFile(path + ".other").Write(text);
        File.Move(path + ".other", path, overwrite: true);
    }

    /// <summary>
    /// Flushes after each text, so two texts leave the last in the main file and the one before it
    /// in the copy.
    /// </summary>
    private static void SaveInTurn(PreferenceStore store, params string[] texts)
    {
        foreach (string text in texts)
        {
            store.SetText("Save", text);
            store.Flush();
        }
    }

    private PreferenceStore Open() => new(Path, log);
}
