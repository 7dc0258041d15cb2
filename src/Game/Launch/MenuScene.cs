using Halyard.Engine.Scenes;
using Halyard.Game.Global.Shop.Preview;

namespace Halyard.Game.Launch;

/// <summary>What there is while nothing is played: the menus, before the hero on his street.</summary>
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
