using Halyard.Engine.Scenes;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.World.City;

namespace Halyard.Game.Launch;

/// <summary>The mission of the open city: everything but the place.</summary>
internal static class GlobalGameScene
{
    /// <summary>Distance in metres below the stolen hill to which one may fall.</summary>
    private const float Rope = 55;

    public static SceneBlueprint Blueprint => new("Mission0", Build);

    /// <summary>The mission of the tutorial.</summary>
    public static SceneBlueprint Tutorial => new("TutorialMission", Build);

    /// <summary>The mission on the stolen hill.</summary>
    public static SceneBlueprint Aloft => new("ExternalMission0", scene => Build(scene, MissingHill.Height - Rope));

    internal static void Build(Scene scene) => Build(scene, MissionSetup.SeaBed);

    private static void Build(Scene scene, float depth)
    {
        var context = MissionServices.AddTo(scene);
        var canvas = MissionCanvas.AddTo(scene);
        context.SingletonBeanPresetObjects.Add(canvas);
        var mission = new MissionSetup { Context = context, Canvas = canvas, Depth = depth, Screens = canvas.FindNamed(MissionCanvas.Screens)! };
        foreach (var subject in Subjects.All) subject.AddTo(mission);
    }
}
