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
        launcher = Array.Find(actors, actor => actor.Validate(activityObject, parameters));
        return launcher != null;
    }
}
