namespace Halyard.Desktop.Screen;

/// <summary>
/// A layer of the window's picture: first the world, then the interface, then developer overlays. A frame is always prepared, unless it is a draft, but
/// drawn only where somebody will look at it.
/// </summary>
internal interface IScreenLayer : IDisposable
{
    /// <summary>Number of consecutive draws that temporal effects need to converge.</summary>
    int DrawsToSettle => 1;

    /// <summary>Prepares the next draw, without calls to the graphics driver.</summary>
    void Prepare(int width, int height);

    /// <summary>Draws what was prepared last on framebuffer 0. The layer sets all OpenGL state that it needs.</summary>
    void Draw();

    /// <summary>Reloads shaders and the like from their files while the game runs.</summary>
    void Reload() { }
}
