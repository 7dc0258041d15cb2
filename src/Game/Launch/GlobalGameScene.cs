using Halyard.Engine.Scenes;
using Halyard.Game.Common.Input.OnScreen;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission;
using Halyard.Game.Mission.Player.Displays;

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
        PlayerDisplays.AddTo(canvas.FindNamed(MissionCanvas.Common)!);
        TouchControls.AddTo(canvas.FindNamed(MissionCanvas.OnFoot)!);
        MissionHero.AddTo(scene);
        MissionWorld.AddTo(scene);
        scene.AddObject("FrameRate").Add(new FPSMetricManager());
    }
}
