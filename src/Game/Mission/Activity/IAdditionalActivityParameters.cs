using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Activity;

/// <summary>The rules of a small game at one place.</summary>
public interface IAdditionalActivityParameters
{
    ActivityReward RewardContainer { get; }
}
