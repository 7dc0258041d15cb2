using System.Runtime.InteropServices;

namespace Halyard.Desktop.Windows;

/// <summary>Attaches the game to the console that it was started from on Windows, since it has none of its own.</summary>
internal static partial class ParentConsole
{
    private const int OfParent = -1;

    public static void Attach()
    {
        if (OperatingSystem.IsWindows()) _ = AttachConsole(OfParent);
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
