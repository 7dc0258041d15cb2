using Halyard.Engine;
using Halyard.Engine.Scenes;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Cityscape;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Launch;

/// <summary>The mission of the open city: everything but the place.</summary>
internal static class GlobalGameScene
{
    /// <summary>Distance in metres below the stolen hill to which one may fall.</summary>
    private const float Rope = 55;

    /// <summary>Instances that a busy street uses at once, so that no frame of the first minute has to create them.</summary>
    private static readonly List<PreinitInfo> Crowd =
    [
        new(DummyNPCPresenter.Template, 70), new(TransportNPCPresenter.Template, 52), new(SmartNPCPresenter.Template, 12), new(RagdollNPCPresenter.Template, 4),
        new(TimelineNPCPresenter.Template, 12), new(SimpleCarPresenter.Template, 36), new(DummyPhysicsCarPresenter.Template, 60),
        new(ComplexCarPresenter.Template, 6), new(PickupObject.Template, 6),
    ];

    public static SceneBlueprint Blueprint => new("Mission0", scene => Build(scene, MissionSetup.SeaBed, Crowd)) { Prepare = ReadPeople };

    /// <summary>The mission of the tutorial.</summary>
    public static SceneBlueprint Tutorial => new("TutorialMission", Build);

    /// <summary>The mission on the stolen hill.</summary>
    public static SceneBlueprint Aloft => new("ExternalMission0", scene => Build(scene, MissingHill.Height - Rope));

    internal static void Build(Scene scene) => Build(scene, MissionSetup.SeaBed);

    /// <summary>Nobody waits for them here: the loading screen does in the end.</summary>
    private static Task ReadPeople(World world)
    {
        if (world.Scenes.FindComponent<IDatabaseManager>() is { } database) NPCManager.PreloadModels(world, database);
        return Task.CompletedTask;
    }

    private static void Build(Scene scene, float depth, List<PreinitInfo>? ahead = null)
    {
        var context = MissionServices.AddTo(scene, ahead);
        var canvas = MissionCanvas.AddTo(scene);
        context.SingletonBeanPresetObjects.Add(canvas);
        var mission = new MissionSetup { Context = context, Canvas = canvas, Depth = depth, Screens = canvas.FindNamed(MissionCanvas.Screens)! };
        foreach (var subject in Subjects.All) subject.AddTo(mission);
    }
}
