namespace Halyard.Engine.Interface;

/// <summary>A face, by the name that the game gives it, and the height of its letters in reference pixels.</summary>
public readonly record struct TextStyle(string Face, float Size);
