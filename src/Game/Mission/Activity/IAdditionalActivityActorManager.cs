using System.Diagnostics.CodeAnalysis;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

public interface IAdditionalActivityActorManager : IBean
{
    bool TryGetAdditionalActivityActor(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters,
        [NotNullWhen(true)] out IAdditionalActivityActorLauncher? launcher);

    /// <summary>Starts a small game in place of the running control mode.</summary>
    /// <param name="activityObject">Where.</param>
    /// <param name="parameters">Its rules.</param>
    /// <param name="stop">Ends the mode that runs.</param>
    void Launch(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters, Action stop)
    {
        if (!TryGetAdditionalActivityActor(activityObject, parameters, out var launcher))
        {
            throw new ArgumentException("Failed to start an actor suitable for this object and these settings",
                $"activityObject = {activityObject}. settings = {parameters}");
        }
        stop();
        launcher.Play(activityObject, parameters);
    }
}
