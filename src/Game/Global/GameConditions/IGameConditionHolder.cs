using Halyard.Game.Bindora;

namespace Halyard.Game.Global.GameConditions;

public interface IGameConditionHolder : IBean
{
    /// <summary>Registers a condition. Call it once at the start; that of a mission is removed with it.</summary>
    void AddCondition(IGameCondition condition);
}
