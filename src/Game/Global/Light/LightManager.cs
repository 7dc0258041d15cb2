using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Global.Light;

/// <summary>Leaves the sun on in any case: the city is visible behind a menu.</summary>
public sealed class LightManager : Component, ILightManager, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    public required Lamp MenuLight { get; init; }

    public void PostResolved() => SwitchLight(loadSceneManager.IsAnyMissionSceneLoaded() ? LightType.Location : LightType.Menu);

    public void SwitchLight(LightType lightType) => MenuLight.IsEnabled = lightType == LightType.Menu;
}
