using System.Globalization;
using Halyard.Engine;
using Halyard.Game.Global.Services;
using Halyard.Game.Launch;
using Calendar = Halyard.Engine.Time.Calendar;

namespace Halyard.Desktop;

/// <summary>The parsed command line.</summary>
internal sealed record Options
{
    public const string Help = """
        Halyard, an open-world action game. Without options it opens its menu.

          --size 1280x720        size of the picture
          --save DIR             where saved games and settings live
          --offscreen            no window and no sound, the same picture
          --mode NAME            goes straight to a mode of the game
          --services trial|off   all outside services against their local layers, or not even adverts
          --dev                  console, cheats and overlays
          --play FILE            plays a script, then ends; --fps N sets its frames a second
          --play -               plays one after another: each line of the input holds the options of one, with tabs between
          --record FILE          with --play: records the sound as a WAV file, and beside it what was heard when
          --draft                a script's shots are drawn twice, not until their smoothing has settled
          --seed N               the world's chance; scripts have a fixed one unless told
          --date DATE            where the calendar begins, as 2027-03-01T09:00Z; fixed for scripts too
          --check                reads all content and names every mistake
          --sheet CLIP FILE      draws six moments of an animation clip
          --interface-sheet DIR  paints every menu screen; --screens A,B and --languages En,De choose,
                                 --behind PICTURE stands for the city
          --help                 shows this
        """;

    public bool WantsHelp { get; private init; }
    public bool IsOffscreen { get; private init; }
    public int Width { get; private init; } = 1280;
    public int Height { get; private init; } = 720;

    /// <summary>Whether a size was given, which takes precedence over the one in the settings.</summary>
    public bool HasSize { get; private init; }

    /// <summary>Whether a person plays, who may have started the game with a click and sees no terminal.</summary>
    public bool IsLive => !IsOffscreen && Script == null && SheetFolder == null;

    /// <summary>Whether the game goes on after an error in one of its parts. Developers and scripts are stopped by the first.</summary>
    public bool IsForgiving => !IsDeveloper && Script == null && SheetFolder == null;

    /// <summary>Folder of saved games, settings and crash reports.</summary>
    public string SaveFolder { get; private init; }
        = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Halyard");

    /// <summary>Whether that folder was asked for.</summary>
    public bool NamesSaveFolder { get; private init; }

    public string Mode { get; private init; } = Launcher.FirstMode;

    /// <summary>Path of a play script.</summary>
    public string? Script { get; private init; }

    /// <summary>Whether the options of the scripts come from the standard input.</summary>
    public bool TakesScripts => Script == "-";

    /// <summary>A WAV file for the sound of the script.</summary>
    public string? RecordingFile { get; private init; }

    /// <summary>Frames a second of game time while a script plays.</summary>
    public double ScriptRate { get; private init; } = 60;

    /// <summary>Draws pictures with less quality, for scripts that need none.</summary>
    public bool IsDraft { get; private init; }

    public int? Seed { get; private init; }
    public DateTimeOffset? Date { get; private init; }

    public ServiceLevel Services { get; private init; }

    public bool IsDeveloper { get; private init; }

    /// <summary>A clip of which to draw six moments, and the picture's file.</summary>
    public (string Clip, string File)? Sheet { get; private init; }

    /// <summary>Whether the program only validates all authored files and ends.</summary>
    public bool ChecksContent { get; private init; }

    /// <summary>Folder for pictures of all menu screens, which are drawn instead of playing.</summary>
    public string? SheetFolder { get; private init; }

    /// <summary>Prefixes of the screens' and languages' names for those pictures; empty for all.</summary>
    public IReadOnlyList<string> Screens { get; private init; } = [];

    public IReadOnlyList<string> Languages { get; private init; } = [];

    /// <summary>A picture to show behind the menus in place of the city.</summary>
    public string? BehindFile { get; private init; }

    public static Options Parse(IReadOnlyList<string> arguments)
    {
        var options = new Options();
        for (int i = 0; i < arguments.Count; i++)
        {
            string name = arguments[i];
            string Value() => ++i < arguments.Count && arguments[i].Trim() is not ("" or ['-', '-', ..]) ? arguments[i]
                : throw new ArgumentException($"{name} needs a value.");
            options = name switch
            {
                "--help" or "-h" => options with { WantsHelp = true },
                "--offscreen" => options with { IsOffscreen = true },
                "--size" => WithSize(options, Value()),
                "--save" => options with { SaveFolder = Value(), NamesSaveFolder = true },
                "--mode" => options with { Mode = KnownMode(Value()) },
                "--play" => options with { Script = Value() },
                "--record" => options with { RecordingFile = Value() },
                "--fps" => options with { ScriptRate = Rate(Value()) },
                "--draft" => options with { IsDraft = true },
                "--seed" => options with { Seed = WholeNumber(Value()) },
                "--date" => options with { Date = Moment(Value()) },
                "--services" => options with { Services = Level(Value()) },
                "--dev" => options with { IsDeveloper = true },
                "--sheet" => options with { Sheet = (Value(), Value()), Mode = "Clips", IsDeveloper = true, IsOffscreen = true },
                "--check" => options with { ChecksContent = true },
                "--interface-sheet" => options with { SheetFolder = Value() },
                "--screens" => options with { Screens = Value().Split(',') },
                "--languages" => options with { Languages = Value().Split(',') },
                "--behind" => options with { BehindFile = Value() },
                _ => throw new ArgumentException($"Unknown option {name}. --help lists the known ones."),
            };
        }
        if (options is { RecordingFile: not null, Script: null }) throw new ArgumentException("--record needs --play.");
        return options;
    }

    /// <summary>Creates the launcher. A script gets the same random seed and date every time; a player never does.</summary>
    public Launcher MakeLauncher() => Script != null
        ? new() { Services = Services, Seed = Seed ?? World.UsualSeed, Date = Date ?? Calendar.UsualStart }
        : new() { Services = Services, Seed = Seed ?? Random.Shared.Next(), Date = Date, TeachesNewPlayers = true };

    private static ServiceLevel Level(string text) => text switch
    {
        "trial" => ServiceLevel.Trial,
        "off" => ServiceLevel.Off,
        _ => throw new ArgumentException($"--services wants trial or off, not \"{text}\"."),
    };

    private static int WholeNumber(string text)
        => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number
            : throw new ArgumentException($"--seed wants a whole number, not \"{text}\".");

    private static DateTimeOffset Moment(string text)
        => DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var date) && date.Year is >= 1970 and <= 9000
            ? date : throw new ArgumentException($"--date wants something like 2027-03-01T09:00Z, not \"{text}\".");

    private static Options WithSize(Options options, string size)
    {
        string[] sides = size.Split('x');
        if (sides.Length == 2 && int.TryParse(sides[0], out int width) && int.TryParse(sides[1], out int height)
            && width is >= 64 and <= 8192 && height is >= 64 and <= 8192) return options with { Width = width, Height = height, HasSize = true };
        throw new ArgumentException($"--size wants something like 1280x720, not \"{size}\".");
    }

    private static string KnownMode(string name)
    {
        var modes = new Launcher().ModeNames;
        return modes.Contains(name) ? name : throw new ArgumentException($"There is no mode \"{name}\". Known are: {string.Join(", ", modes)}.");
    }

    private static double Rate(string text)
        => double.TryParse(text, CultureInfo.InvariantCulture, out double rate) && rate is >= 5 and <= 1000
            ? rate : throw new ArgumentException($"--fps wants a number from 5 to 1000, not \"{text}\".");
}
