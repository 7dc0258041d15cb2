using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.UICamera;

namespace Halyard.Game.Launch;

/// <summary>Lets the camera of the menus see what the eye of this scene would see.</summary>
[Singleton]
internal sealed class MenuOutlook : Component, IBean
{
    [Inject] private IUICameraManager uiCameraManager = null!;

    /// <summary>The eye has its place by now.</summary>
    protected override void OnStart()
    {
        if (Object.Scene.Find<Eye>() is not { } eye) return;
        uiCameraManager.SetCameraPosition(eye.Transform.Position);
        uiCameraManager.SetCameraRotation(eye.Transform.Euler);
        uiCameraManager.SetMenuCameraState(true);
        eye.Object.IsActive = false;
    }
}
