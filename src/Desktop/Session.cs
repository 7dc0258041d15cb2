using Halyard.Desktop.Rendering;
using Halyard.Desktop.Screen;
using Halyard.Desktop.Sound;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Logging;
using Halyard.Game.Launch;
using Silk.NET.OpenGL;

namespace Halyard.Desktop;

/// <summary>One run of the game: a world, and all that lets a person see, hear and steer it. Somebody else decides how time passes.</summary>
internal sealed class Session : IDisposable
{
    private readonly List<IScreenLayer> layers = [];

    public Session(Options options, GameWindow window, Log log)
    {
        Window = window;
        World = new Launcher().Start(options.Mode, log);
        World.Commands.AreAllowed = options.IsDeveloper;
        Devices = new(window, World);
        Canvas = new(window.FunctionAddress);
        // A script runs faster than anybody could listen.
        if (options.Script == null && !options.IsOffscreen && SoundDevice.Open(log) is { } card) Sound = new(World.Sound, card, log);
        // The lowest layer first: the world's picture, then the interface over it.
        layers.Add(new SceneRenderer(window.Gl, World));
    }

    public World World { get; }
    public GameWindow Window { get; }
    public Devices Devices { get; }

    /// <summary>None where the game runs silent.</summary>
    public SoundPlayer? Sound { get; }

    /// <summary>For everything that is painted over the world's picture.</summary>
    public Canvas Canvas { get; }

    /// <summary>One frame of the game, prepared for drawing.</summary>
    public void Step(double seconds)
    {
        var picture = World.Picture;
        Window.IsFullScreen = picture.Screen.IsFullScreen;
        (picture.Width, picture.Height) = Window.Size;
        World.Frame(seconds);
        foreach (var layer in layers) layer.Prepare(picture.Width, picture.Height);
        World.Times.EndDrawing();
        Sound?.Update();
    }

    /// <summary>Draws what was prepared last.</summary>
    public void Draw()
    {
        Window.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Window.Gl.ClearColor(0, 0, 0, 1);
        Window.Gl.Clear(ClearBufferMask.ColorBufferBit);
        foreach (var layer in layers) layer.Draw();
    }

    public void SavePicture(string file)
    {
        int draws = 1;
        foreach (var layer in layers) draws = Math.Max(draws, layer.DrawsToSettle);
        for (int i = 0; i < draws; i++) Draw();
        var (width, height) = Window.Size;
        Picture.Save(Window.Gl, width, height, file);
    }

    public void Dispose()
    {
        World.Quit();
        foreach (var layer in layers) layer.Dispose();
        Canvas.Dispose();
        Sound?.Dispose();
        Devices.Dispose();
        World.Dispose();
    }
}
