namespace Halyard.Engine.Picture;

/// <summary>How the player wants the window. The program follows at its next frame.</summary>
public sealed class ScreenUse
{
    public bool IsFullScreen { get; set; }

    /// <summary>The size to give the window, in pixels; told once, since the player may drag the window larger afterwards.</summary>
    public (int Width, int Height)? WindowSize { get; set; }

    /// <summary>Shows each picture when the screen is ready for it (vertical sync), so none is torn.</summary>
    public bool WaitsForScreen { get; set; } = true;
}
