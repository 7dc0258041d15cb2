using Halyard.Game.Mission.Activity;

namespace Halyard.Game.Mission.Actor;

/// <summary>A control mode from which a small game can begin.</summary>
public interface IAvailableToAdditionalActivity
{
    bool CanLaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);

    void LaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);
}
