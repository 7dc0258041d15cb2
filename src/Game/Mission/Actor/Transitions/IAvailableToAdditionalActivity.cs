using Halyard.Game.Mission.Activity;

namespace Halyard.Game.Mission.Actor;

/// <summary>A control mode from which a mini-game can start.</summary>
public interface IAvailableToAdditionalActivity
{
    bool CanLaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);

    void LaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);
}
