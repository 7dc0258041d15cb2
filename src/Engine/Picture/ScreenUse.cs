namespace Halyard.Engine.Picture;

/// <summary>How the player wants the window. The program follows at its next frame.</summary>
public sealed class ScreenUse
{
    public bool IsFullScreen { get; set; }

    /// <summary>Shows each picture when the screen is ready for it (vertical sync), so none is torn.</summary>
    public bool WaitsForScreen { get; set; } = true;
}
