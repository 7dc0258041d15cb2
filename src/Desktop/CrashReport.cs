using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;
using Halyard.Engine.Logging;

namespace Halyard.Desktop;

/// <summary>What a developer needs to know when the game fell over, in one file.</summary>
internal static class CrashReport
{
    public static string Version => typeof(CrashReport).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "unknown";

    /// <summary>Answers where the file is.</summary>
    public static string Write(string folder, Exception error, Log log)
    {
        var text = new StringBuilder();
        text.AppendLine($"Halyard {Version}, {DateTime.Now:yyyy-MM-dd HH:mm:ss}");
        text.AppendLine($"{RuntimeInformation.OSDescription} {RuntimeInformation.ProcessArchitecture}, {RuntimeInformation.FrameworkDescription}");
        text.AppendLine().AppendLine(error.ToString());
        text.AppendLine().AppendLine("The last lines of the log:");
        foreach (var line in log.Recent()) text.AppendLine(line.ToString());

        Directory.CreateDirectory(folder);
        string file = Path.Combine(folder, $"crash-{DateTime.Now:yyyyMMdd-HHmmss}.txt");
        File.WriteAllText(file, text.ToString());
        return file;
    }
}
