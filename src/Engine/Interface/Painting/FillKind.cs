namespace Halyard.Engine.Interface;

/// <summary>The direction in which a <see cref="FilledVisual"/> fills.</summary>
public enum FillKind { Across, Up, Clockwise }
