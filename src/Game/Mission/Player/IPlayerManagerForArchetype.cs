using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Player;

public interface IPlayerManagerForArchetype : IBean
{
    /// <summary>Called when he has taken on another form.</summary>
    void ArchetypeChanged(string archetypeName);
}
