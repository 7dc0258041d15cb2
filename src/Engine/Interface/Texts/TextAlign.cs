namespace Halyard.Engine.Interface;

/// <summary>Horizontal alignment. Start is left in left-to-right languages, and right in the others.</summary>
public enum TextAlign { Start, Centre, End }
