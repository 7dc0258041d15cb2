using Halyard.Engine.Logging;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>Writes handled errors to a file beside the saved game. Nothing leaves the machine.</summary>
[Singleton]
public sealed class RemoteServicesManager : Component, IRemoteServicesManager, IPostResolved
{
    public const string FileName = "errors.txt";

    /// <summary>Largest size of the file, so that an error in every frame does not fill the disk.</summary>
    private const long MostBytes = 1 << 20;

    private readonly Lock gate = new();
    private string? file;

    public event Action? OnRemoteServicesReady;

    public void PostResolved()
    {
        if (World.Preferences.Folder is { } folder) file = Path.Combine(folder, FileName);
        // Some things go wrong before anybody can write them down.
        foreach (var line in World.Log.Recent()) WriteDown(line);
        World.Log.Written += WriteDown;
        OnRemoteServicesReady?.Invoke();
    }

    public bool IsInit() => true;

    public void CrashLog(string message) => World.Log.Info(message);

    public void CrashLogException(Exception exception, bool logLoadedScenes)
        => World.Failures.Report(logLoadedScenes ? $"Play went on in {string.Join(", ", World.Scenes.All)}." : "Play went on.", exception);

    protected override void OnDestroy() => World.Log.Written -= WriteDown;

    private void WriteDown(LogLine line)
    {
        if (file == null || line.Severity != Severity.Error) return;
        lock (gate)
        {
            try
            {
                var known = new FileInfo(file);
                if (known is { Exists: true, Length: > MostBytes }) known.MoveTo(file + ".old", overwrite: true);
                File.AppendAllText(file, $"{DateTime.Now:yyyy-MM-dd} {line}\n");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Whoever can't write an error down can't write down this one either.
                file = null;
            }
        }
    }
}
