namespace Halyard.Game.Mission.Activity;

/// <summary>Starts one kind of mini-game.</summary>
public interface IAdditionalActivityActorLauncher
{
    /// <summary>Whether it plays such places by such rules.</summary>
    bool Validate(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);

    /// <summary>Whoever had the hero must have stopped.</summary>
    void Play(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);
}
