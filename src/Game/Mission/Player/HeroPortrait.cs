using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.UICamera;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Quest.Films;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// Frames the hero while a menu covers the mission: from the front, or from beside whatever hides him there. Where he lies or nothing is free, and
/// in a talk or a film, it keeps the player's view.
/// </summary>
[Singleton]
public sealed class HeroPortrait : Component, IPostResolved
{
    /// <summary>
    /// Where the camera is and what it looks at, as a hero of a man's height sees them on a wide screen. He stands beside the menu's
    /// column and not behind it; where one reads to the left it is on the other side.
    /// </summary>
    private static readonly Vector3 Place = new(0.9f, 1.35f, 3.6f), Aim = new(0.9f, 1.1f, 0);

    /// <summary>The middle of his body, and how much around it must be free.</summary>
    private static readonly Vector3 Chest = new(0, 1.2f, 0);

    private const float Room = 0.35f;

    /// <summary>The part of the way to him on which nothing is drawn: parasols and leaves are no obstacles.</summary>
    private const float FreeShare = 0.6f;

    /// <summary>Metres before the camera that stay empty: a net or a wire is no obstacle, but would cover the whole picture.</summary>
    private const float Clear = 1.5f;

    /// <summary>Turns of the camera around him in degrees, in the order of trial.</summary>
    private static readonly float[] Turns = [0, 25, -25, 50, -50, 75, -75];

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IUICameraManager uiCameraManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IFilmManager filmManager = null!;

    private (bool, float, float) framed;
    private float usualView, usualNear;

    /// <summary>What the picture depends on: the side of the column, how much of the width it takes, and his size, since he may buy another form there.</summary>
    private (bool IsMirrored, float Height, float Size) Frame => (World.Interface.ReadsRightToLeft, World.Interface.Size.Y, Size);

    /// <summary>How much taller than a man he is in his present form.</summary>
    private float Size => playerManager.GetModelHeight() / Person.Height;

    public HeroPortrait() => IsEnabled = false;

    public void PostResolved()
    {
        (usualView, usualNear) = (uiCameraManager.FieldOfView, uiCameraManager.Near);
        canvasManager.AddListener<PauseActivateEvent>(_ => Look(), EventContextType.Scene);
        canvasManager.AddListener<PauseDeactivateEvent>(_ => IsEnabled = false, EventContextType.Scene);
    }

    protected override void OnFrame()
    {
        if (framed != Frame) Look();
    }

    protected override void OnDisable()
    {
        (uiCameraManager.FieldOfView, uiCameraManager.Near) = (usualView, usualNear);
        uiCameraManager.Show(null, null);
    }

    private void Look()
    {
        (IsEnabled, framed) = (true, Frame);
        var eye = filmManager.Eye ?? cameraManager.GetGameCameraTransform().Object.Get<Eye>();
        bool canPose = filmManager.Eye == null && playerManager.GetCurrentPlayerPresenter() is not RagdollPlayerPresenter
            && cameraManager.GetCurrentMode() is not DialogCameraBehaviour;
        var (place, rotation, view, near) = (eye.Transform.Position, eye.Transform.Rotation, eye.FieldOfView, usualNear);
        // What gives way to the player's view would else stand right before it.
        uiCameraManager.Show(eye.Follows, eye.KeepsFree);
        if (canPose && Array.FindIndex(Turns, IsFree) is >= 0 and var turn)
        {
            (view, near) = (usualView, Clear * Size);
            (place, var aim) = ViewFrom(Turns[turn]);
            rotation = Rotations.Look(aim - place);
            uiCameraManager.Show(null, new(place, Vector3.Lerp(place, aim, FreeShare), Room));
            cameraManager.ShowSubjectSolid();
        }
        (uiCameraManager.FieldOfView, uiCameraManager.Near) = (view, near);
        uiCameraManager.SetCameraPosition(place);
        uiCameraManager.SetCameraRotation(rotation.ToEuler());
    }

    private (Vector3 Place, Vector3 Aim) ViewFrom(float turn)
    {
        var hero = playerManager.GetPlayerTransform();
        var side = new Vector3(InterfaceSpace.ReferenceHeight / Frame.Height * (Frame.IsMirrored ? -1 : 1), 1, 1) * Size;
        var around = Rotations.Yaw(turn);
        return (hero.ToWorld(Vector3.Transform(Place * side, around)), hero.ToWorld(Vector3.Transform(Aim * side, around)));
    }

    /// <summary>Whether nobody and nothing stands between the camera and him, or in its way.</summary>
    private bool IsFree(float turn)
    {
        var (place, aim) = ViewFrom(turn);
        return IsOpen(playerManager.GetPlayerTransform().ToWorld(Chest * Size)) && IsOpen(aim);

        bool IsOpen(Vector3 from)
            => !World.Physics.Sweep(Probe.Sphere(from, Room), place - from, Vector3.Distance(place, from), MissionLayers.Obstacles(World.Layers)).Found;
    }
}
