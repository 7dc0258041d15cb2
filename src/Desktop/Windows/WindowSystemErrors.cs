using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Halyard.Desktop.Windows;

/// <summary>
/// Ignores errors of the X11 library, which would end the whole program, when a window is gone. Window managers remove their frames whenever they
/// like, so such an error can come at any moment and means nothing.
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
