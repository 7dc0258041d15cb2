/*
 * Sets up a scene with a freely moving camera and the city around it. One CityScene serves both
 * steps of the blueprint: Prepare readies it, then Build puts it into the scene.
 */
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Mission.World.City;

namespace Halyard.Game.Launch;

/// <summary>The whole city to fly through, without anybody in it.</summary>
internal static class CityPreview
{
    private static readonly Outlook[] Outlooks =
    [
        new("first", new(22, 22, -488), new(-196, 20, -382)),
        new("above", new(-690, 640, -1240), new(40, 0, -150), 46),
    ];

    public static SceneBlueprint Blueprint
    {
        get
        {
            // Created at each reading of the property, so two blueprints never share a city.
            var city = new CityScene();
            return new("City", scene => Build(scene, city)) { Prepare = city.Prepare };
        }
    }

    private static void Build(Scene scene, CityScene city)
    {
        var eye = scene.AddObject("Eye");
        eye.Add(new Eye { Far = 6000 });
        eye.Add(new FreeEye { Outlooks = Outlooks, Speed = 12 });
        city.Build(scene);
    }
}
