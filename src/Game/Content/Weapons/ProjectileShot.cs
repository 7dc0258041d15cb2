namespace Halyard.Game.Content;

/// <summary>The projectile that a weapon fires, and its speed in metres a second.</summary>
public readonly record struct ProjectileShot(string Kind, float Speed);
