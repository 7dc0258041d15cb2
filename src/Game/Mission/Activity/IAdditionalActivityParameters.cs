using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Activity;

/// <summary>The settings of a mini-game at one place.</summary>
public interface IAdditionalActivityParameters
{
    ActivityReward RewardContainer { get; }
}
