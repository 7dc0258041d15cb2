using Halyard.Engine.Scenes;
using Halyard.Game.Launch.Previews;

namespace Halyard.Game.Launch;

/// <summary>What lies behind the main menu while nothing is played: a living street.</summary>
internal static class MenuScene
{
    public static SceneBlueprint Blueprint => new("Menu", Build);

    private static void Build(Scene scene)
    {
        StreetScene.Preload(scene.World);
        MissionServices.AddTo(scene);
        StreetScene.BuildOn(scene);
        scene.AddObject("Outlook").Add(new MenuOutlook());
    }
}
