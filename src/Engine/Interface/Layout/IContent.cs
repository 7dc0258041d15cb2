using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Content that can tell its preferred size.</summary>
public interface IContent
{
    /// <param name="room">The most that it may be wide; texts break their lines to fit.</param>
    Vector2 Measure(float room);
}
