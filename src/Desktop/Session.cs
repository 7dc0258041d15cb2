using System.Diagnostics;
using Halyard.Desktop.Screen;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Game.Launch;
using Silk.NET.OpenGL;

namespace Halyard.Desktop;

/// <summary>One run of the program: a world, the window that shows it and what draws on that window.</summary>
internal sealed class Session : IDisposable
{
    private readonly List<IScreenLayer> layers = [];

    public Session(Options options)
    {
        Window = new("Halyard", options.Width, options.Height, options.IsOffscreen);
        Canvas = new(Window.FunctionAddress);
        World = new Launcher().Start(options.Mode);
        // The lowest layer first: the world's picture, then the interface over it.
    }

    public World World { get; }
    public GameWindow Window { get; }

    /// <summary>For everything that is painted over the world's picture.</summary>
    public Canvas Canvas { get; }

    /// <summary>Plays by the real clock until the player leaves.</summary>
    public void Play()
    {
        Window.WaitsForScreen = true;
        long before = Stopwatch.GetTimestamp();
        while (!World.IsQuitting)
        {
            long now = Stopwatch.GetTimestamp();
            if (Window.TakeEvents()) World.Quit();
            Step(Stopwatch.GetElapsedTime(before, now).TotalSeconds);
            Draw();
            Window.Show();
            before = now;
        }
    }

    /// <summary>One frame of the game, prepared for drawing.</summary>
    public void Step(double seconds)
    {
        World.Frame(seconds);
        var (width, height) = Window.Size;
        foreach (var layer in layers) layer.Prepare(width, height);
        World.Times.EndDrawing();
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
        foreach (var layer in layers) layer.Dispose();
        World.Dispose();
        Canvas.Dispose();
        Window.Dispose();
    }

    private void Draw()
    {
        Window.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Window.Gl.ClearColor(0.45f, 0.6f, 0.72f, 1);
        Window.Gl.Clear(ClearBufferMask.ColorBufferBit);
        foreach (var layer in layers) layer.Draw();
    }
}
