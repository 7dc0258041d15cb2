using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Boss;

/// <summary>A boss was hit; below 0 where it was more than enough.</summary>
public readonly record struct HitBossContainer(float BossHealthPercent) : IFact;
