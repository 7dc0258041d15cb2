using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Tutorial;

/// <summary>There is no tutorial yet, so it counts as passed.</summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class NoTutorial : Component, IStandIn, IPostResolved
{
    [Inject] private IPreferenceManager preferenceManager = null!;

    public void PostResolved() => preferenceManager.SaveValue("TutorialIsPassedKey", true);
}
