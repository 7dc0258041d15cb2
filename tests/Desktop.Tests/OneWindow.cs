using Halyard.Desktop.Windows;

namespace Halyard.Desktop.Tests;

/// <summary>The system library knows one window a process, so the tests that need it share it and take turns.</summary>
public sealed class OneWindow : IDisposable
{
    internal GameWindow Window { get; } = new("Test", 640, 360, isOffscreen: true);

    public void Dispose() => Window.Dispose();
}
