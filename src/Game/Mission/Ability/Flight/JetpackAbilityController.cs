using Halyard.Game.Bindora;
using Halyard.Game.Content.Stats;

namespace Halyard.Game.Mission.Ability.Flight;

/// <summary>Starts and ends a flight with the jetpack, which has to be worn.</summary>
public sealed class JetpackAbilityController : FlyAbilityController
{
    [Inject] private IStatsManager statsManager = null!;

    private bool enoughStatValue;

    public override void OnStatsRecalculate() => enoughStatValue = statsManager.GetStatValue(StatTypes.AbilityJetpack) > 0;

    public override bool EnoughStatValue() => enoughStatValue;

    public override bool IsCanUseAbility() => enoughStatValue && base.IsCanUseAbility();
}
