using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.DontDie;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Player;

/// <summary>The hero and his presenters.</summary>
internal sealed class HeroSubject : Subject
{
    public override void AddTo(GameSetup game)
        => game.Cheats.AddRange([new FreezeCheat(), new TeleportCheat(), new ArrestCheat(), new LevelCheat()]);

    public override void AddTo(MissionSetup mission)
    {
        var scene = mission.Scene;
        var player = scene.AddObject("Player");
        player.Add(new PlayerManager());
        player.Add(new ExpManager());
        player.Add(new DontDieManager());
        player.Add(new QuestStartGuard());
        player.Add(new PlayerShieldVisualManager());
        scene.AddObject("GroundWatch").Add(new GroundWatch());
        AddUprightBody(player.AddChild("Hero"));
        AddLyingBody(player.AddChild("LyingHero"));
    }

    private static void AddUprightBody(SceneObject hero)
    {
        hero.IsActive = false;
        hero.Layer = hero.World.Layers[MissionLayers.Player];
        var body = hero.Add(new Body { StaysBeforeWalls = true, Mass = HeroModels.Mass });
        var animator = hero.Add(new Animator
        {
            Machine = hero.World.Animation.GetMachine(HeroModels.OnFootMachine),
            Body = body,
            Feet = new(MissionLayers.Ground(hero.World.Layers)),
            Life = new(),
        });
        animator.Machine?.Clips.Prepare();
        hero.Add(new IKReceiver());
        hero.Add(new HitZones { Animator = animator });
        var agent = hero.Add(new NavigationAgent { IsEnabled = false });
        var reach = hero.AddChild("Reach");
        reach.Layer = hero.World.Layers[MissionLayers.CollisionSensor];
        var presenter = hero.Add(new ComplexPlayerPresenter { Animator = animator, Rigidbody = body, NavMeshAgent = agent,
            Reach = reach.Add(new BoxCollider { IsTrigger = true }) });
        reach.Add(new PlayerCollisionSensor { Presenter = presenter, SensorType = CollisionSensorType.MeleeFight, IsAlwaysOn = true });
        AddFeeler(hero, presenter, CollisionSensorType.Front, new(0, 1.05f, 0.6f), new(0.5f, 1.1f, 0.6f));
        AddFeeler(hero, presenter, CollisionSensorType.Right, new(0.6f, 1.05f, 0.2f), new(0.6f, 1.1f, 0.8f));
        AddFeeler(hero, presenter, CollisionSensorType.Left, new(-0.6f, 1.05f, 0.2f), new(0.6f, 1.1f, 0.8f));
    }

    /// <summary>Notices what he would run into when nobody steers him. Kerbs and steps lie below it.</summary>
    private static void AddFeeler(SceneObject hero, ComplexPlayerPresenter presenter, CollisionSensorType type, Vector3 centre, Vector3 size)
    {
        var feeler = hero.AddChild($"{type}Feeler");
        feeler.Transform.LocalPosition = centre;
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
        var animator = hero.Add(new Animator { Machine = hero.World.Animation.GetMachine(HeroModels.OnFootMachine), Life = new() { LooksAround = false } });
        var ragdoll = hero.Add(new Ragdoll());
        hero.Add(new HitZones { Animator = animator });
        var rising = hero.AddChild("RisingBody");
        rising.IsActive = false;
        rising.Layer = hero.Layer;
        // Above the ground, so that it rubs on nothing.
        rising.Add(new CapsuleCollider { Radius = 0.3f, Height = 0.8f, Centre = Vector3.UnitY * 0.5f });
        var body = rising.Add(new Body { Mass = 80, UsesGravity = false, Freeze = Freeze.Rotation });
        var presenter = hero.Add(new RagdollPlayerPresenter
        {
            Animator = animator, Ragdoll = ragdoll, RisingBody = body, CameraTarget = hero.Scene.AddObject("LyingHeroCameraTarget"),
        });
        rising.Add(new CollisionEnterRouter { CollisionEnterReceiver = presenter });
    }
}
