using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Moves;

public interface IFreeFallPlayerActor : IPlayerActor
{
    /// <summary>Hands the fall, at its speed, to the ability that ends it with a blow.</summary>
    void StartImpactLanding();
}
