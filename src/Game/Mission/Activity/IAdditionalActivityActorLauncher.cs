namespace Halyard.Game.Mission.Activity;

/// <summary>Starts one kind of mini-game.</summary>
public interface IAdditionalActivityActorLauncher
{
    /// <summary>Whether it supports a place with these settings.</summary>
    bool Validate(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);

    /// <summary>Starts the game. The previous control mode must have stopped.</summary>
    void Play(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);
}
