using System.Runtime.InteropServices;

namespace Halyard.Desktop.Windows;

/// <summary>On Windows the game has no console of its own, so it prints to the one that it was started from, if any.</summary>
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
