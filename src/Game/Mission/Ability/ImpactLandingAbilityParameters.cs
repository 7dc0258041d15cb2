/*
 * Lets an equipped record choose the blast of the impact landing, which
 * ImpactLandingAbilityController passes on as the lasting default.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

public sealed class ImpactLandingAbilityParameters : BaseAbilityParameters
{
    public ExplosionType ImpactType { get; init; } = ExplosionType.ImpactLanding;
}
