using Halyard.Game.Bindora;

namespace Halyard.Game.Global.GameConditions;

public interface IGameConditionHolder : IBean
{
    /// <summary>Call it once at the start. What belongs to a mission is forgotten when the mission ends.</summary>
    void AddCondition(IGameCondition condition);
}
