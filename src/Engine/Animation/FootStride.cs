namespace Halyard.Engine.Animation;

/// <summary>State of both feet in one frame, as the clips give it.</summary>
/// <param name="Shuffles">The clips keep both feet down, so small steps are ours to make.</param>
/// <param name="IsQuick">The body still glides, and the steps must hurry.</param>
/// <param name="Delta">Seconds.</param>
internal readonly record struct FootStride(bool Shuffles, bool IsQuick, float Delta);
