namespace Halyard.Engine.Interface;

/// <summary>Start is left where people read to the right, and right where they read to the left.</summary>
public enum TextAlign { Start, Centre, End }
