using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

/// <summary>What the running quest shows, and what belongs to it.</summary>
public interface IQuestDataAdapter : IBean
{
    bool IsIDQuestNPC(int id);

    /// <summary>Sets the quest's health slider, while that is shown.</summary>
    void UpdateSliderValues(float value, float maxValue);
}
