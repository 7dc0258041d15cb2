/*
 * Measures a running street: each turn steps the world, prepares and draws a frame, and waits for
 * the driver. The world starts in its field initialiser, before the constructor sets the hour and
 * builds the renderer on it.
 */
using Halyard.Desktop.Rendering;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Game.Launch;

namespace Halyard.Benchmarks.Rendering;

/// <summary>Frame after frame of the preview street on High, as a window draws them.</summary>
internal sealed class StreetPicture : IBenchmark
{
    private readonly World world = new Launcher().Start("Street");
    private readonly GameWindow window;
    private readonly SceneRenderer renderer;

    public StreetPicture(GameWindow window, float hour)
    {
        this.window = window;
        world.Picture.Hour = hour;
        renderer = new(window.Gl, world);
    }

    public void Turn()
    {
        // A fixed step, so the world moves on equally each turn however long the drawing takes.
        world.Frame(1 / 60.0);
        renderer.Prepare(BoxBlock.Width, BoxBlock.Height);
        renderer.Draw();
        window.Gl.Finish();
    }

    public void Dispose()
    {
        renderer.Dispose();
        world.Dispose();
    }
}
