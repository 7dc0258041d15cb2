namespace Halyard.Engine.Picture;

/// <summary>Window settings of the player and properties of the screen. The program applies them at its next frame.</summary>
public sealed class ScreenUse
{
    public bool IsFullScreen { get; set; }

    /// <summary>The size to give the window, in pixels; applied once, since the player may resize it afterwards.</summary>
    public (int Width, int Height)? WindowSize { get; set; }

    /// <summary>The window size of the last run, applied once at the start. A size on the command line takes precedence.</summary>
    public (int Width, int Height)? SavedWindowSize { get; set; }

    /// <summary>The largest window that fits the screen, in pixels, as the program last reported it.</summary>
    public (int Width, int Height) Room { get; set; } = (int.MaxValue, int.MaxValue);

    /// <summary>The safe area: pixels at the window's edges that a notch or the system's own bars cover, as the program last reported them.</summary>
    public (int Left, int Top, int Right, int Bottom) Insets { get; set; }

    /// <summary>Vertical sync.</summary>
    public bool WaitsForScreen { get; set; } = true;
}
