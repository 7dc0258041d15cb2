using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Halyard.Desktop.Windows;

/// <summary>
/// X11 ends the whole program when it asks for a window that is gone. Window managers take their frames away whenever they like,
/// so such an error can come at any moment; it means nothing and is passed over.
/// </summary>
internal static unsafe class WindowSystemErrors
{
    public static void PassOver()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libX11.so.6", out nint library)) return;
        var setHandler = (delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, nint, int>, nint>)NativeLibrary.GetExport(library, "XSetErrorHandler");
        setHandler(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Ignore(nint display, nint error) => 0;
}
