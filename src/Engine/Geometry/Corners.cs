namespace Halyard.Engine.Geometry;

/// <summary>How an offset treats corners.</summary>
public enum Corners { Rounded, Mitred }
