/*
 * Switches the free camera on and off in a world with another eye. Enter comes first, and each
 * switch shows after the next frame of the world, in OnlyEye and MainEye.
 */
using Halyard.Desktop.Developer;
using Halyard.Engine;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Tests.Rendering;

public sealed class FreeCameraTests
{
    [Fact]
    public void It_alone_fills_the_window_until_the_heros_camera_has_it_back()
    {
        using var world = new World();
        var heros = world.Scenes.Kept.AddObject("Camera").Add(new Eye());
        var camera = new FreeCamera();
        camera.Enter(world);
        world.Frame(0.02);

        // OnlyEye is set while it flies and null again afterwards.
        camera.IsFlying = true;
        world.Frame(0.02);
        Assert.NotNull(world.Picture.OnlyEye);
        Assert.NotSame(heros, world.Picture.MainEye);

        camera.IsFlying = false;
        world.Frame(0.02);
        Assert.Null(world.Picture.OnlyEye);
        Assert.Same(heros, world.Picture.MainEye);
    }
}
