namespace Halyard.Game.Content;

/// <summary>What flies out of a weapon, and how fast, in metres a second.</summary>
public readonly record struct ProjectileShot(string Kind, float Speed);
