namespace Halyard.Engine.Logging;

public enum Severity { Info, Warning, Error }

public readonly record struct LogLine(DateTime Time, Severity Severity, string Text, Exception? Error)
{
    public override string ToString() => $"{Time:HH:mm:ss.fff} {Severity}: {Text}{(Error == null ? "" : $"\n{Error}")}";
}

/// <summary>The log of one world. Any thread may write; the last lines stay readable for a crash report.</summary>
public sealed class Log
{
    private const int Kept = 500;

    private readonly Lock gate = new();
    private readonly Queue<LogLine> recent = new();

    /// <summary>Raised for each line, on the thread that writes it.</summary>
    public event Action<LogLine>? Written;

    public int Errors { get; private set; }

    public void Info(string text) => Write(Severity.Info, text);

    public void Warn(string text, Exception? error = null) => Write(Severity.Warning, text, error);

    public void Error(string text, Exception? error = null) => Write(Severity.Error, text, error);

    public LogLine[] Recent()
    {
        lock (gate) return [.. recent];
    }

    private void Write(Severity severity, string text, Exception? error = null)
    {
        var line = new LogLine(DateTime.Now, severity, text, error);
        lock (gate)
        {
            if (severity == Severity.Error) Errors++;
            recent.Enqueue(line);
            if (recent.Count > Kept) recent.Dequeue();
        }
        Written?.Invoke(line);
    }
}
