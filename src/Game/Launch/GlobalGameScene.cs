using Halyard.Engine.Scenes;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission;

namespace Halyard.Game.Launch;

/// <summary>The mission of the open city: everything but the place.</summary>
internal static class GlobalGameScene
{
    public static SceneBlueprint Blueprint => new("Mission0", Build);

    internal static void Build(Scene scene)
    {
        var context = MissionServices.AddTo(scene);
        context.SingletonBeanPresetObjects.Add(MissionCanvas.AddTo(scene));
        MissionHero.AddTo(scene);
        MissionWorld.AddTo(scene);
        scene.AddObject("FrameRate").Add(new FPSMetricManager());
    }
}
