using Halyard.Game.Common.Events;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Experience;

public interface IExpManager : IExperienceReceiver, IEventController<PlayerEvent, PlayerEventParameters>
{
    /// <summary>What a deed is worth to a hero of his level.</summary>
    void AddExperience(ExperienceGainEventType expEventType);

    /// <summary>From 0 to 1 within the level.</summary>
    float GetLevelProgress();

    int GetCurrentLevel();
}
