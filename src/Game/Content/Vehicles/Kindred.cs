namespace Halyard.Game.Content;

/// <summary>The faction that a vehicle belongs to.</summary>
public enum Kindred { None = 1, Police = 10, Gangster = 20, Army = 30 }
