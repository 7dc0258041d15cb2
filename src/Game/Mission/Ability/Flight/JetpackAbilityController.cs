using Halyard.Game.Bindora;
using Halyard.Game.Content.Stats;

namespace Halyard.Game.Mission.Ability.Flight;

/// <summary>The same with a jetpack on his back, and never without.</summary>
public sealed class JetpackAbilityController : FlyAbilityController
{
    [Inject] private IStatsManager statsManager = null!;

    private bool enoughStatValue;

    public override void OnStatsRecalculate() => enoughStatValue = statsManager.GetStatValue(StatTypes.AbilityJetpack) > 0;

    public override bool EnoughStatValue() => enoughStatValue;

    public override bool IsCanUseAbility() => enoughStatValue && base.IsCanUseAbility();
}
