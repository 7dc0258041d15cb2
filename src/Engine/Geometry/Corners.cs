namespace Halyard.Engine.Geometry;

/// <summary>What becomes of corners when a shape grows.</summary>
public enum Corners { Rounded, Mitred }
