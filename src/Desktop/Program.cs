/*
 * Turns the arguments into options, then takes one way through the program: help, a check of the
 * content, an interface sheet, scripts from standard input, or a single game. The local functions
 * share the variables for options, log and running session, so these must be set before the
 * functions use them. Each way ends in exit code 0 for success and 1 for failure.
 */
using System.Runtime.ExceptionServices;
using Halyard.Desktop;
using Halyard.Desktop.Interface;
using Halyard.Desktop.Playing;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Game.Launch;

ParentConsole.Attach();
MemoryKeeper.ShareHeap();
Log log;
Options options;
try
{
    options = Options.Parse(args);
}
catch (ArgumentException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    string message = $"Halyard can't make a folder for its saved games. {error.Message}";
    Console.Error.WriteLine(message);
    // No options exist yet, so Fail can't be used; a start without arguments stands in for its
    // question whether the game is live.
    if (args.Length == 0) GameWindow.Tell(message);
    return 1;
}

if (options.WantsHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}

if (options.ChecksContent)
{
    var content = ContentFolder.Find();
    var assets = Task.Run(() => AssetCheck.Run(content));
    // Union drops repeated faults, so one that both checks report counts once.
    string[] faults = [.. ContentCheck.Run(content).Union(assets.Result)];
    foreach (string fault in faults) Console.Error.WriteLine(fault);
    Console.WriteLine(faults.Length switch { 0 => "All content is sound.", 1 => "1 mistake in the content.", _ => $"{faults.Length} mistakes in the content." });
    return faults.Length == 0 ? 0 : 1;
}

log = OpenLog();
// An error on another thread ends the program, unless the session takes it.
Session? running = null;
// The lambda reads the variable at the time of the error. With no session the comparison gives
// false, and the error goes on to the crash report below.
ExceptionHandling.SetUnhandledExceptionHandler(error => running?.Forgives(error) == true);
AppDomain.CurrentDomain.UnhandledException += (_, news) => CrashReport.Write(options.SaveFolder, (Exception)news.ExceptionObject, log);

try
{
    if (options.SheetFolder is { } folder) return new InterfaceSheet(options).Paint(folder, Console.Out) == 0 ? 0 : 1;
    if (options.TakesScripts) PlayScripts();
    else
    {
        using var claim = options.Sheet == null ? SaveFolderLock.Take(options.SaveFolder, options.NamesSaveFolder) : null;
        // Loading starts before the window is opened, and the session receives the unfinished
        // task. On leaving, the window is disposed before the claim on the save folder.
        var launch = Session.Launch(options, log);
        using var window = OpenWindow();
        Play(window, launch);
    }
    return 0;
}
catch (Exception error) when (error is StartupException or ScriptException
    || options.SheetFolder != null && error is IOException or UnauthorizedAccessException)
{
    return Fail(error.Message);
}
catch (Exception error)
{
    Console.Error.WriteLine(error);
    return Fail(CrashReport.Write(options.SaveFolder, error, log) is { } file
        ? $"Halyard has stopped because of an error: {error.Message}\nWhat happened is written in {file}."
        : $"Halyard has stopped because of an error: {error.Message}");
}

Log OpenLog()
{
    var opened = new Log();
    opened.Written += line =>
    {
        if (options.IsDeveloper || line.Severity != Severity.Info) Console.Error.WriteLine(line);
    };
    return opened;
}

GameWindow OpenWindow() => new("Halyard", options.Width, options.Height, options.IsOffscreen);

void Play(GameWindow window, Task<World> launch)
{
    log.Info($"{window.Driver} draws the picture.");
    using var session = running = new Session(options, window, log, launch);
    if (options.Sheet is { } sheet)
        new ScriptPlayer(session, options.ScriptRate, Console.Out).Play([$"cheat clip {sheet.Clip}", "wait 0.5", $"shot {sheet.File}"], "--sheet");
    else if (options.Script is { } script) new ScriptPlayer(session, options.ScriptRate, Console.Out).Play(script);
    else new LivePlayer(session).Play();
}

// Each script has a new game, and the program's compiled code from those before it. The first that fails ends the program.
void PlayScripts()
{
    using var window = OpenWindow();
    while (Console.ReadLine() is { } line)
    {
        // Tabs separate arguments, which follow the program's own: two words with a tab between
        // them add two.
        options = Options.Parse([.. args, .. line.Split('\t')]);
        log = OpenLog();
        window.Resize(options.Width, options.Height);
        using (SaveFolderLock.Take(options.SaveFolder, options.NamesSaveFolder)) Play(window, Session.Launch(options, log));
        // The session is already disposed; this reference would keep it in memory and let the
        // error handler ask it.
        running = null;
        MemoryKeeper.GiveBack();
        Console.WriteLine(ScriptPlayer.EndNews);
    }
}

int Fail(string message)
{
    Console.Error.WriteLine(message);
    if (options.IsLive) GameWindow.Tell(message);
    return 1;
}
