namespace Halyard.Engine.Animation;

/// <summary>What the clips tell about both feet in one frame.</summary>
/// <param name="Shuffles">The clips keep both feet down, so small steps are ours to make.</param>
/// <param name="IsQuick">The body still glides, and the steps must hurry.</param>
/// <param name="Delta">Seconds.</param>
internal readonly record struct FootStride(bool Shuffles, bool IsQuick, float Delta);
