namespace Halyard.Engine.Interface;

/// <summary>Which part of an image a share of it means.</summary>
public enum FillKind { Across, Up, Clockwise }
