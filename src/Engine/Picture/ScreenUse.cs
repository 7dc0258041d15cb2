namespace Halyard.Engine.Picture;

/// <summary>How the player wants the window, and what the screen allows. The program follows at its next frame.</summary>
public sealed class ScreenUse
{
    public bool IsFullScreen { get; set; }

    /// <summary>The size to give the window, in pixels; told once, since the player may drag the window larger afterwards.</summary>
    public (int Width, int Height)? WindowSize { get; set; }

    /// <summary>The size of the last run, told once at the start. A size on the command line comes before it.</summary>
    public (int Width, int Height)? SavedWindowSize { get; set; }

    /// <summary>The largest window that fits the screen, in pixels, as the program last reported it.</summary>
    public (int Width, int Height) Room { get; set; } = (int.MaxValue, int.MaxValue);

    /// <summary>Pixels at the window's edges that a notch or the system's own bars cover, as the program last reported them.</summary>
    public (int Left, int Top, int Right, int Bottom) Insets { get; set; }

    /// <summary>Shows each picture when the screen is ready for it (vertical sync), so none is torn.</summary>
    public bool WaitsForScreen { get; set; } = true;
}
