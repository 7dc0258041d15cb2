using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Mission.Quest.Challenges;

/// <summary>A challenge with its texts for the player.</summary>
/// <param name="ProgressInfo">Empty once nothing is left to count.</param>
/// <param name="RemainTime">In whole seconds.</param>
public readonly record struct ChallengeInfo(LocalizationManager.String Name, string Icon, LocalizationManager.String InfoMessage,
    LocalizationManager.String ProgressInfo, int RemainTime);

public abstract class ChallengeEvent : BaseEvent;

public abstract class ChallengeStartEvent : ChallengeEvent;

public abstract class ChallengeChangeEvent : ChallengeEvent;

public abstract class ChallengeFinishEvent : ChallengeEvent;

/// <summary>Challenges: short goals against the clock, which start by themselves when the hero happens to do what one of them asks for.</summary>
public interface IChallengeManager : IBean, IEventController<ChallengeEvent, ChallengeInfo>
{
    bool HasActiveChallenge();
}
