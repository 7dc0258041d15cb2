using Halyard.Engine.Scenes;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Launch;

/// <summary>The mission of the open city: everything but the place.</summary>
internal static class GlobalGameScene
{
    public static SceneBlueprint Blueprint => new("Mission0", Build);

    internal static void Build(Scene scene)
    {
        var context = MissionServices.AddTo(scene);
        var canvas = MissionCanvas.AddTo(scene);
        context.SingletonBeanPresetObjects.Add(canvas);
        var mission = new MissionSetup { Context = context, Canvas = canvas, Screens = canvas.FindNamed(MissionCanvas.Screens)! };
        foreach (var subject in Subjects.All) subject.AddTo(mission);
    }
}
