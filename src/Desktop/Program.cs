using Halyard.Desktop;
using Halyard.Desktop.Playing;
using Halyard.Desktop.Windows;

try
{
    var options = Options.Parse(args);
    using var session = new Session(options);
    if (options.Script is { } script) new ScriptPlayer(session, options.ScriptRate).Play(script);
    else session.Play();
    return 0;
}
catch (Exception error) when (error is ArgumentException or StartupException or ScriptException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
