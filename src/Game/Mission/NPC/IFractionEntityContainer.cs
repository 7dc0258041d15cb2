using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC;

/// <summary>An owner of people or vehicles that knows the faction of each.</summary>
public interface IFractionEntityContainer : IBean
{
    /// <summary>False for what it does not hold.</summary>
    bool TryGetEntityFraction(int id, out FractionType fraction);
}
