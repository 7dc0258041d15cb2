using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Moves;

public interface IParachutePlayerActor : IPlayerActor
{
    /// <summary>The parachute that he wears, open or not.</summary>
    ParachuteSupportInfo? GetCurrentParachute();
}
