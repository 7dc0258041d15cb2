using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Activity.MiniGames;

public abstract class ActivityActorFinishEvent : BaseEvent;

public readonly record struct ActivityActorFinishData(IAdditionalActivityObject ActivityObject, bool Success, int Score, double StartTime);

/// <summary>The control mode of a mini-game. It reports the result once the next control mode has taken over.</summary>
public interface IAdditionalActivityActor : IPlayerActor, IAdditionalActivityActorLauncher, IEventController<ActivityActorFinishEvent, ActivityActorFinishData>;
