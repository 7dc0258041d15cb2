using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Mission;

namespace Halyard.Game.Launch;

/// <summary>The mission of the open city: everything but the place.</summary>
internal static class GlobalGameScene
{
    public static SceneBlueprint Blueprint => new("Mission0", Build);

    private static void Build(Scene scene)
    {
        var context = MissionServices.AddTo(scene);
        context.SingletonBeanPresetObjects.Add(MissionCanvas.AddTo(scene));
        scene.AddObject("Arrival").Add(new Arrival());
        var eye = scene.AddObject("Eye");
        eye.Add(new Eye { Far = 6000 });
        eye.Add(new FreeEye { Outlooks = [new("first", new(22, 22, -488), new(-196, 20, -382))], Speed = 12 });
    }
}
