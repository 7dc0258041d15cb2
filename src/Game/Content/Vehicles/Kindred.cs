namespace Halyard.Game.Content;

/// <summary>Whose vehicle it is.</summary>
public enum Kindred { None = 1, Police = 10, Gangster = 20, Army = 30 }
