using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.UICamera;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// Frames the hero from the front while a menu covers the mission; where he lies or something stands there, it keeps the player's view.
/// </summary>
[Singleton]
public sealed class HeroPortrait : Component, IPostResolved
{
    /// <summary>
    /// Where the camera is and what it looks at, as the hero sees them. He stands beside the menu's column and not behind it; where one reads to
    /// the left it is on the other side.
    /// </summary>
    private static readonly Vector3 Place = new(0.9f, 1.35f, 3.6f), Aim = new(0.9f, 1.1f, 0);

    private const float Room = 0.3f;

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IUICameraManager uiCameraManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public void PostResolved() => canvasManager.AddListener<PauseActivateEvent>(_ => Look(), EventContextType.Scene);

    private void Look()
    {
        var hero = playerManager.GetPlayerTransform();
        var side = new Vector3(World.Interface.ReadsRightToLeft ? -1 : 1, 1, 1);
        Vector3 from = hero.ToWorld(Aim * side), to = hero.ToWorld(Place * side), way = to - from;
        bool isUpright = playerManager.GetCurrentPlayerPresenter() is not RagdollPlayerPresenter;
        bool isFree = isUpright && !World.Physics.Sweep(Probe.Sphere(from, Room), way, way.Length(), MissionLayers.Cover(World.Layers)).Found;
        uiCameraManager.SetCameraPosition(isFree ? to : cameraManager.GetGameCameraPosition());
        uiCameraManager.SetCameraRotation((isFree ? Rotations.Look(-way) : cameraManager.GetGameCameraRotation()).ToEuler());
    }
}
