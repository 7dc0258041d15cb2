using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Boss;

/// <summary>A boss was hit. Health below 0 is overkill.</summary>
public readonly record struct HitBossContainer(float BossHealthPercent) : IFact;
