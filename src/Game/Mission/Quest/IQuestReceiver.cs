using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

public interface IQuestReceiver : IBean
{
    /// <summary>The receiver of the running quest.</summary>
    IQuestAction GetActionReceiver();
}
