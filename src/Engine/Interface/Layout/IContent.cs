using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Something that knows how much room it needs.</summary>
public interface IContent
{
    /// <param name="room">The most that it may be wide; texts break their lines to fit.</param>
    Vector2 Measure(float room);
}
