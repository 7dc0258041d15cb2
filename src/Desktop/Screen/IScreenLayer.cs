namespace Halyard.Desktop.Screen;

/// <summary>
/// Something that draws on the window's picture: first the world, then the interface over it, then developers' overlays.
/// A frame is always prepared, but drawn only where somebody will look at it.
/// </summary>
internal interface IScreenLayer : IDisposable
{
    /// <summary>How many times a picture has to be drawn in a row until it has settled, for smoothing over time.</summary>
    int DrawsToSettle => 1;

    /// <summary>Chooses what is to be drawn. Nothing goes to the graphics driver yet.</summary>
    void Prepare(int width, int height);

    /// <summary>Draws what was prepared last on framebuffer 0. The layer sets all OpenGL state that it needs.</summary>
    void Draw();

    /// <summary>Reads shaders and the like from their files again, while the game goes on.</summary>
    void Reload() { }
}
