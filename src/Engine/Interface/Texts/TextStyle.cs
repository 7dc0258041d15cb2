namespace Halyard.Engine.Interface;

/// <summary>A font, by the name that the game gives it, and its size in reference pixels.</summary>
public readonly record struct TextStyle(string Face, float Size);
