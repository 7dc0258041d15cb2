using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.GoToPoint;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Camera.Obstacles;
using Halyard.Game.Mission.DontDie;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.StandIns;

namespace Halyard.Game.Mission;

/// <summary>The hero with all that it takes to play him: controls, camera, bodies and control modes.</summary>
public static class MissionHero
{
    /// <summary>
    /// Call it once for a scene: nothing here checks for earlier objects, so a second call would
    /// add a second set of everything.
    /// </summary>
    public static void AddTo(Scene scene)
    {
        var input = scene.AddObject("Input");
        input.Add(new InputManager());
        input.Add(new StandaloneInputsManager());
        AddStandIns(scene);
        AddCamera(scene);
        AddBodies(scene);
        AddActors(scene);
    }

    private static void AddStandIns(Scene scene)
    {
        var absent = scene.AddObject("Absent");
        absent.Add(new FistsAndPistol());
        absent.Add(new NoPeople());
        absent.Add(new PeacefulTimes());
        absent.Add(new AbsentActors());
        absent.Add(new AbsentPolice());
        absent.Add(new NoQuests());
        absent.Add(new EmptyPockets());
        absent.Add(new QuietStreets());
        absent.Add(new NoStatusEffects());
        absent.Add(new NoActivities());
    }

    private static void AddCamera(Scene scene)
    {
        var layers = scene.World.Layers;
        scene.AddObject("CameraDummy").Add(new BoxCameraDummy { ObstacleLayers = MissionLayers.CameraObstacles(layers) });
        scene.AddObject("CameraBounds").Add(new CameraBoundsManager());
        var eye = scene.AddObject("GameCamera");
        var camera = scene.AddObject("Camera");
        // The Eye sits on GameCamera, an object apart from the one with the manager and the
        // behaviours. It is added within the initialiser, so the manager has it from the start.
        camera.Add(new CameraManager { GameCamera = eye.Add(new Eye()), FocusLayerMask = MissionLayers.Shootable(layers) });
        var behaviours = camera.AddChild("Behaviours");
        behaviours.Add(new ThirdPersonCameraBehaviour());
        // Four dialog behaviours end up on this object. This one keeps its default name, distance
        // and offset; the three below are given names by which they can be told apart.
        behaviours.Add(new DialogCameraBehaviour());
        AddDialog(CameraBehaviourNames.SmallArchetypeDialogCameraName, 1.6f, new(0.15f, 1.3f, 0));
        AddDialog(CameraBehaviourNames.MediumArchetypeDialogCameraName, 3.6f, new(0.3f, 3.4f, 0));
        AddDialog(CameraBehaviourNames.LargeArchetypeDialogCameraName, 6, new(0.5f, 5.5f, 0));

        void AddDialog(string name, float distance, Vector3 offset)
            => behaviours.Add(new DialogCameraBehaviour { Name = name, Distance = distance, Offset = offset });
    }

    private static void AddBodies(Scene scene)
    {
        var player = scene.AddObject("Player");
        player.Add(new PlayerManager());
        player.Add(new ExpManager());
        player.Add(new DontDieManager());
        player.Add(new QuestStartGuard());
        player.Add(new PlayerShieldVisualManager());
        scene.AddObject("GroundWatch").Add(new GroundWatch());
        AddUprightBody(player.AddChild("Hero"));
        AddLyingBody(player.AddChild("LyingHero"));
        AddCarriedBody(player.AddChild("CarriedHero"));
    }

    private static void AddUprightBody(SceneObject hero)
    {
        // Inactive until other code switches it on, as are the other two bodies; otherwise three
        // heroes would be in the scene at once.
        hero.IsActive = false;
        hero.Layer = hero.World.Layers[MissionLayers.Player];
        var body = hero.Add(new Body { Mass = HeroModels.Mass });
        var animator = hero.Add(new Animator
        {
            Machine = hero.World.Animation.GetMachine("people/on-foot"),
            Body = body,
            Feet = new(MissionLayers.Ground(hero.World.Layers)),
            Life = new(),
        });
        animator.Machine?.Clips.Prepare();
        hero.Add(new IKReceiver());
        var agent = hero.Add(new NavigationAgent { IsEnabled = false });
        var presenter = hero.Add(new ComplexPlayerPresenter { Animator = animator, Rigidbody = body, NavMeshAgent = agent });
        AddReach(hero, presenter);
        // All feelers span 1.05 ± 0.55 in height, so 0.5 to 1.6 above his feet. The front one
        // reaches from 0.3 to 0.9 ahead, the side ones from 0.3 to 0.9 outward.
        AddFeeler(hero, presenter, CollisionSensorType.Front, new(0, 1.05f, 0.6f), new(0.5f, 1.1f, 0.6f));
        AddFeeler(hero, presenter, CollisionSensorType.Right, new(0.6f, 1.05f, 0.2f), new(0.6f, 1.1f, 0.8f));
        AddFeeler(hero, presenter, CollisionSensorType.Left, new(-0.6f, 1.05f, 0.2f), new(0.6f, 1.1f, 0.8f));
    }

    /// <summary>Whoever stands in this space can be struck without a step.</summary>
    private static void AddReach(SceneObject hero, ComplexPlayerPresenter presenter)
    {
        var (layers, physics) = (hero.World.Layers, hero.World.Physics);
        var reach = hero.AddChild("Reach");
        reach.Layer = layers[MissionLayers.CollisionSensor];
        // Sets the whole row of the collision table, so that the reach meets just the Sources
        // layer. The row belongs to the layer and not to this object: anything else on
        // CollisionSensor is bound by it too.
        for (int layer = 0; layer < Layers.Count; layer++) physics.SetCollides(reach.Layer, layer, layer == layers[MissionLayers.Sources]);
        // Covers 0.2 to 1.3 ahead of him and 0.25 to 1.75 above his feet; as a trigger it notices
        // contact but pushes nothing.
        reach.Add(new BoxCollider { IsTrigger = true, Centre = new(0, 1, 0.75f), Size = new(1.1f, 1.5f, 1.1f) });
        reach.Add(new PlayerCollisionSensor { Presenter = presenter, SensorType = CollisionSensorType.MeleeFight, IsAlwaysOn = true });
    }

    /// <summary>Notices what he would run into when nobody steers him. Kerbs and steps lie below it.</summary>
    private static void AddFeeler(SceneObject hero, ComplexPlayerPresenter presenter, CollisionSensorType type, Vector3 centre, Vector3 size)
    {
        var feeler = hero.AddChild($"{type}Feeler");
        feeler.Transform.LocalPosition = centre;
        // Gets no collider, unlike the reach: the sensor itself is given the size of its box and
        // the layers to look for.
        feeler.Add(new PlayerCollisionSensor
        {
            Presenter = presenter,
            SensorType = type,
            Size = size,
            Obstacles = MissionLayers.Obstacles(hero.World.Layers),
        });
    }

    private static void AddLyingBody(SceneObject hero)
    {
        hero.IsActive = false;
        hero.Layer = hero.World.Layers[MissionLayers.Ragdoll];
        var animator = hero.Add(new Animator { Machine = hero.World.Animation.GetMachine("people/on-foot"), Life = new() { LooksAround = false } });
        var ragdoll = hero.Add(new Ragdoll());
        // The camera target belongs to the scene and not to this body, so it does not become
        // inactive along with it.
        hero.Add(new RagdollPlayerPresenter { Animator = animator, Ragdoll = ragdoll, CameraTarget = hero.Scene.AddObject("LyingHeroCameraTarget") });
    }

    /// <summary>
    /// He gets no Body, navigation agent or sensors, and his presenter knows nothing but the
    /// animator: something else has to move him.
    /// </summary>
    private static void AddCarriedBody(SceneObject hero)
    {
        hero.IsActive = false;
        hero.Layer = hero.World.Layers[MissionLayers.Player];
        hero.Add(new IKReceiver());
        var animator = hero.Add(new Animator { Machine = hero.World.Animation.GetMachine("people/on-foot"), Life = new() });
        hero.Add(new SimplePlayerPresenter { Animator = animator });
    }

    private static void AddActors(Scene scene)
    {
        // The control modes and CurrentActorProcessor share this one object; the report and the
        // portrait get objects of their own.
        var actors = scene.AddObject("Actors");
        actors.Add(new DefaultPlayerActor());
        actors.Add(new RagdollPlayerActor());
        actors.Add(new GoToPointPlayerActor());
        actors.Add(new FishedOutOfWater());
        actors.Add(new ShortSentence());
        actors.Add(new CurrentActorProcessor());
        scene.AddObject("HeroReport").Add(new HeroReport());
        scene.AddObject("HeroPortrait").Add(new HeroPortrait());
    }
}
