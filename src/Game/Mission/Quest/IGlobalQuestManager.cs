using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

public interface IGlobalQuestManager : IBean
{
    /// <summary>The quest that was about to start does not.</summary>
    void AbortQuestOnStart();
}
