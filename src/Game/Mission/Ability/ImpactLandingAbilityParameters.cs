using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

public sealed class ImpactLandingAbilityParameters : BaseAbilityParametrs
{
    public ExplosionType ImpactType { get; init; } = ExplosionType.ImpactLanding;
}
