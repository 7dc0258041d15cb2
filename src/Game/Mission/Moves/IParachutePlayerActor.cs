using Halyard.Engine.Objects;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Moves;

public interface IParachutePlayerActor : IPlayerActor
{
    /// <summary>The canopy, while there is one.</summary>
    SceneObject? GetCurrentParachute();
}
