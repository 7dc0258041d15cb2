using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Launch;

/// <summary>The main menu, with a living street behind it that the player can step into.</summary>
internal static class MenuScene
{
    public static SceneBlueprint Blueprint => new("Menu", Build);

    private static void Build(Scene scene)
    {
        var context = scene.AddObject("SceneContext").Add(new SceneContext { GlobalContextSceneName = GlobalScene.Name });
        context.SingletonBeanPresetObjects.Add(MissionCanvas.AddTo(scene));
        StreetScene.BuildOn(scene);
    }
}
