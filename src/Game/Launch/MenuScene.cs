using Halyard.Engine.Scenes;
using Halyard.Game.Global.Shop.Preview;

namespace Halyard.Game.Launch;

/// <summary>The scene of the main menu, with the hero on his street.</summary>
internal static class MenuScene
{
    public static SceneBlueprint Blueprint => new("Menu", Build);

    private static void Build(Scene scene)
    {
        PreviewStreet.Preload(scene.World);
        MissionServices.AddTo(scene);
        scene.AddObject("Outlook").Add(new MenuOutlook());
    }
}
