using Halyard.Engine;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The base of quest helpers: each handles one concern of the running quest, such as its timer, and cleans up when the quest ends.</summary>
internal abstract class Helper(QuestHelpersContainer helpers) : QuestListener, ISubBean
{
    protected QuestHelpersContainer Helpers => helpers;

    protected World World => helpers.World;

    /// <summary>Called once a frame while a quest runs, before its task.</summary>
    public virtual void UpdateProcess() { }

    /// <summary>Resets the helper before and after each quest.</summary>
    public virtual void ResetHelper() { }
}
