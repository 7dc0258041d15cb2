/*
 * Checks how each camera mode answers the mouse and the hero's movement. Every case sets a mode in
 * a yard, turns the view, compares the eye's heading with the expected turn, then shifts the hero
 * and measures how far the eye went with him.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Moves;

public sealed class FollowingCameraTests
{
    /// <summary>
    /// The number is the heading expected after a turn of 150 degrees: 150 where the mouse steers,
    /// 0 where it does not. The flag is a separate matter: ViewFromAbove with ChasePlayer ignores
    /// the mouse but still follows him.
    /// </summary>
    [Theory]
    [InlineData(CameraBehaviourNames.CarHoldCameraName, "", 150, true)]
    [InlineData(CameraBehaviourNames.SkateboardCameraName, "", 150, true)]
    [InlineData(CameraBehaviourNames.FreeFallCameraName, "", 150, true)]
    [InlineData(CameraBehaviourNames.ParachuteCameraName, FreeFallConfigType.Armed, 150, true)]
    [InlineData(CameraBehaviourNames.HardControlThirdPersonCameraBehaviourName, "", 0, true)]
    [InlineData(CameraBehaviourNames.JailMiniGameCameraBehaviourName, "", 0, true)]
    [InlineData(CameraBehaviourNames.ViewFromAboveCameraName, ViewFromAboveConfigType.ChasePlayer, 0, true)]
    [InlineData(CameraBehaviourNames.ViewFromAboveCameraName, ViewFromAboveConfigType.NonChasePlayer, 0, false)]
    public void The_mouse_turns_a_circling_camera_at_once_and_no_fixed_one(string mode, string config, float turn, bool follows)
    {
        using var yard = new Yard(framesPerSecond: 30, neighbours: new OtherModes());
        yard.Put(60, 0.05f, -60);
        // On foot he would choose the settings himself.
        yard.Find<IDefaultPlayerActor>().ForceInteract(7);
        var (camera, eye) = (yard.Find<ICameraManager>(), yard.Eye.Transform);
        camera.SetMode(mode, config);
        yard.Look(150, 0, 0.3);
        yard.Run(0.6);
        Assert.Equal(0, Numbers.TurnBetween(turn, eye.Euler.Y), 1f);

        var before = eye.Position;
        // He is shifted by ten metres in one go, so the eye has half a second to catch up to
        // within half a metre.
        yard.Body.Transform.Position += Vector3.UnitX * 10;
        yard.Run(0.5);
        Assert.Equal(follows ? 10 : 0, eye.Position.X - before.X, 0.5f);
        if (follows) Assert.True(camera.IsInCameraFrustum(yard.Place + Vector3.UnitY));
    }
}
