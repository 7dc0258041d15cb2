using System.Diagnostics.CodeAnalysis;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.StandIns;

/// <summary>A place where a small game can be played: a cash machine, a treadmill.</summary>
public interface IAdditionalActivityObject;

public interface IAdditionalActivityParameters;

/// <summary>The control mode of one small game.</summary>
public interface IAdditionalActivityActorLauncher
{
    void Play(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters);
}

public interface IAdditionalActivityActorManager : IBean
{
    bool TryGetAdditionalActivityActor(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters,
        [NotNullWhen(true)] out IAdditionalActivityActorLauncher? launcher);
}

public sealed class NoActivities : Component, IAdditionalActivityActorManager
{
    public bool TryGetAdditionalActivityActor(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters,
        [NotNullWhen(true)] out IAdditionalActivityActorLauncher? launcher)
    {
        launcher = null;
        return false;
    }
}
