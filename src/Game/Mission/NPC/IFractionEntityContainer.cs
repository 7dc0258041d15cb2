using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC;

/// <summary>A holder of people or vehicles that knows on whose side each of them is.</summary>
public interface IFractionEntityContainer : IBean
{
    /// <summary>False for what it does not hold.</summary>
    bool TryGetEntityFraction(int id, out FractionType fraction);
}
