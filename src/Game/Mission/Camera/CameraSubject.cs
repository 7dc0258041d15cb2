/*
 * Builds the camera's scene objects for a mission, and loads the third person configs during a
 * content audit. The eye sits on an object of its own, while CameraManager sits on another with
 * the behaviours below it. Once its dependencies are resolved, the manager gathers those
 * behaviours by name and switches between them. Several modes share a behaviour class and differ
 * in their settings.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera;

/// <summary>The game's camera with the behaviours of somebody on foot. Other subjects add theirs to a holder of their own.</summary>
internal sealed class CameraSubject : Subject
{
    public override void AddTo(ContentAudit audit) => ThirdPersonCameraConfigs.Load(audit.Content, audit.FaultsOf(ThirdPersonCameraConfigs.File));

    public override void AddTo(MissionSetup mission)
    {
        var scene = mission.Scene;
        var layers = scene.World.Layers;
        scene.AddObject("CameraDummy").Add(new BoxCameraDummy { ObstacleLayers = MissionLayers.CameraObstacles(layers) });
        scene.AddObject("CameraBounds").Add(new CameraBoundsManager());
        var eye = scene.AddObject("GameCamera");
        var camera = scene.AddObject("Camera");
        // SetCameraState switches the eye's object, so the manager's own object stays active.
        camera.Add(new CameraManager { GameCamera = eye.Add(new Eye()), FocusLayerMask = MissionLayers.Shootable(layers) });
        camera.Add(new SubjectLight());
        // Has to hang below the manager's object, because that is where it searches for
        // behaviours. Names must be unique: a second behaviour with the same name makes its
        // dictionary throw.
        var behaviours = camera.AddChild("Behaviours");
        behaviours.Add(new ThirdPersonCameraBehaviour());
        // SetMode sets the near clip for this name and for the one on foot; the other modes keep
        // the distance that was set before.
        behaviours.Add(new VehicleCameraBehaviour { Name = CameraBehaviourNames.ThirdPersonCarCameraName, SwingsBack = true, FieldOfView = WidensWithSpeed() });
        behaviours.Add(new VehicleCameraBehaviour
        {
            Name = CameraBehaviourNames.CarInWaterCameraName, SwingsBack = true, FieldOfView = WidensWithSpeed(), CameraTargetOffset = new(0, 0.6f, 5),
        });
        behaviours.Add(new VehicleCameraBehaviour { Name = CameraBehaviourNames.CarBallCameraName, ScalesWithSize = false });
        // An AddedHeight above 0 also makes the manager report an aim point beyond the vehicle, so
        // that crowns there give way.
        behaviours.Add(new VehicleCameraBehaviour
        {
            Name = CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName, CameraTargetOffset = new(0, 1.4f, 8), AddedHeight = 1.3f,
            // A tank's crosshair stays as large as it is.
            FieldOfView = new(Curve.Lines((20, 1), (45, 1.2f), (80, 1.3f)), 3),
        });
        behaviours.Add(new CarHoldCameraBehaviour { Limits = (70, 40, 30) });
        // The view is narrower than normal at rest and wider at speed: a factor of 0.85 at 0, 0.9
        // at 2.5 and 1.25 at 13 metres per second.
        behaviours.Add(new CarHoldCameraBehaviour
        {
            Name = CameraBehaviourNames.SkateboardCameraName, CameraTargetOffset = new(0, 1.85f, 3.9f), HeightCatchUpRate = 1, Limits = (50, 10, 75),
            FieldOfView = new(Curve.Lines((0, 0.85f), (5, 0.95f), (13, 1.25f)), FOVLerpRate: 3),
        });
        behaviours.Add(new FreeFallCameraBehaviour { Limits = (70, 40, 120) });
        behaviours.Add(new ParachuteCameraBehaviour());
        behaviours.Add(new SelfieStickCameraBehaviour());
        behaviours.Add(new ViewFromAboveCameraBehaviour());
        behaviours.Add(new HardControlThirdPersonCameraBehaviour());
        // He stands at the left, since the screen of the machine takes the rest.
        behaviours.Add(new HardControlThirdPersonCameraBehaviour
        {
            Name = CameraBehaviourNames.CashMachineCameraName, Offset = new(1.3f, 1.15f, 0), Distance = 2.5f, Loop = UpdateLoop.UnscaledFrame,
        });
        behaviours.Add(new HardControlThirdPersonCameraBehaviour { Name = CameraBehaviourNames.JailMiniGameCameraBehaviourName, Distance = 2.2f });
        behaviours.Add(new DialogCameraBehaviour());
        // It sees a driver through his windscreen.
        behaviours.Add(new DialogCameraBehaviour
        {
            Name = CameraBehaviourNames.DriverDialogCameraName, Distance = 3.7f, Offset = new(-1, 0.9f, 0), FreeShare = 0.2f, FreeAround = 0.8f,
        });
        // For forms of about 3, 4 and 6 metres.
        AddDialog(CameraBehaviourNames.SmallArchetypeDialogCameraName, 2.6f, new(-1.33f, 2.2f, 0));
        AddDialog(CameraBehaviourNames.MediumArchetypeDialogCameraName, 3.5f, new(-1.8f, 3, 0));
        AddDialog(CameraBehaviourNames.LargeArchetypeDialogCameraName, 4.9f, new(-2.5f, 4.1f, 0));

        // Pairs of speed in metres per second and factor on the field of view: halfway from 7 to
        // 14, at 10.5, it is 1.04. The 4 is the rate of the change.
        static CameraFovControllerSettings WidensWithSpeed() => new(Curve.Lines((7, 1), (14, 1.08f), (22, 1.21f), (31, 1.33f), (44, 1.42f), (64, 1.46f)), 4);

        void AddDialog(string name, float distance, Vector3 offset)
            => behaviours.Add(new DialogCameraBehaviour { Name = name, Distance = distance, Offset = offset });
    }
}
