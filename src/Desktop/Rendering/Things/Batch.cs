namespace Halyard.Desktop.Rendering.Things;

/// <summary>One shape, drawn as often as it is seen. <paramref name="First"/> counts in the frame's row of entries.</summary>
/// <param name="IsOdd">The things fade or have looks of their own, so the richest shader draws them.</param>
internal readonly record struct Batch(Shape Shape, int First, int Count, bool IsOdd);
