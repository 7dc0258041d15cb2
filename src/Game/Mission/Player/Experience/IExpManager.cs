using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Experience;

public interface IExpManager : IExperienceReceiver, IEventController<PlayerEvent, PlayerEventParameters>
{
    /// <summary>Adds the experience that a deed is worth at his level.</summary>
    void AddExperience(ExperienceGainEventType expEventType);

    /// <summary>Progress within the level, from 0 to 1.</summary>
    float GetLevelProgress();

    int GetCurrentLevel();
}
