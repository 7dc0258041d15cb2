using Halyard.Engine.Scenes;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Mission;

namespace Halyard.Game.Launch;

/// <summary>The main menu, with a living street behind it that the player can step into.</summary>
internal static class MenuScene
{
    public static SceneBlueprint Blueprint => new("Menu", Build);

    private static void Build(Scene scene)
    {
        var context = MissionServices.AddTo(scene);
        context.SingletonBeanPresetObjects.Add(MissionCanvas.AddTo(scene));
        StreetScene.BuildOn(scene);
    }
}
