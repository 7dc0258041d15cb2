namespace Halyard.Game.Common.Facts;

/// <summary>A boss was hit; below 0 where it was more than enough.</summary>
public readonly record struct HitBossContainer(float BossHealthPercent) : IFact;
