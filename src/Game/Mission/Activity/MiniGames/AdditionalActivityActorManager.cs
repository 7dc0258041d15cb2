/*
 * Picks the control mode for a mini-game by asking the injected actors in turn whether they accept
 * the place together with its rules. A caller gets a launcher only with a true result.
 */
using System.Diagnostics.CodeAnalysis;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity.MiniGames;

public sealed class AdditionalActivityActorManager : Component, IAdditionalActivityActorManager
{
    [Inject] private IAdditionalActivityActor[] actors = [];

    public bool TryGetAdditionalActivityActor(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters,
        [NotNullWhen(true)] out IAdditionalActivityActorLauncher? launcher)
    {
        // Asked for every place in every frame, so without a closure.
        foreach (var actor in actors)
        {
            // The first that accepts wins, so their order decides between two.
            if (!actor.Validate(activityObject, parameters)) continue;
            launcher = actor;
            return true;
        }
        launcher = null;
        return false;
    }
}
