using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;
using Halyard.Engine.Logging;

namespace Halyard.Desktop;

/// <summary>Writes a crash report with version, stack and recent log to one file.</summary>
internal static class CrashReport
{
    public static string Version => typeof(CrashReport).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "unknown";

    /// <summary>Returns the path of the report: in the folder, else among the system's temporary files; null where neither can be written.</summary>
    public static string? Write(string folder, Exception error, Log log)
    {
        var text = new StringBuilder();
        text.AppendLine($"Halyard {Version}, {DateTime.Now:yyyy-MM-dd HH:mm:ss}");
        text.AppendLine($"{RuntimeInformation.OSDescription} {RuntimeInformation.ProcessArchitecture}, {RuntimeInformation.FrameworkDescription}");
        text.AppendLine().AppendLine(error.ToString());
        text.AppendLine().AppendLine("The last lines of the log:");
        foreach (var line in log.Recent()) text.AppendLine(line.ToString());

        string name = $"halyard-crash-{DateTime.Now:yyyyMMdd-HHmmss-fff}.txt";
        return Put(folder, name, text.ToString()) ?? Put(Path.GetTempPath(), name, text.ToString());
    }

    private static string? Put(string folder, string name, string text)
    {
        try
        {
            string file = Path.Combine(Directory.CreateDirectory(folder).FullName, name);
            using var writer = new StreamWriter(new FileStream(file, FileMode.CreateNew));
            writer.Write(text);
            return file;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return null;
        }
    }
}
