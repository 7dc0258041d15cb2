namespace Halyard.Game.Mission.Activity;

/// <summary>The control mode of one small game.</summary>
public interface IAdditionalActivityActorLauncher
{
    void Play(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);
}
