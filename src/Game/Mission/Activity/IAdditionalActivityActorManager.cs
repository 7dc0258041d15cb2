using System.Diagnostics.CodeAnalysis;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

public interface IAdditionalActivityActorManager : IBean
{
    bool TryGetAdditionalActivityActor(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters,
        [NotNullWhen(true)] out IAdditionalActivityActorLauncher? launcher);
}
