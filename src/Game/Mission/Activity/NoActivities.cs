/*
 * Stands in for the manager of activity actors: every request is answered with false and a null
 * launcher, so no activity gets started through it.
 */
using System.Diagnostics.CodeAnalysis;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

public sealed class NoActivities : Component, IStandIn, IAdditionalActivityActorManager
{
    public bool TryGetAdditionalActivityActor(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters,
        [NotNullWhen(true)] out IAdditionalActivityActorLauncher? launcher)
    {
        launcher = null;
        return false;
    }
}
