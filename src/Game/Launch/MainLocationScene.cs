using Halyard.Engine.Scenes;
using Halyard.Game.Mission.World;
using Halyard.Game.Mission.World.City;

namespace Halyard.Game.Launch;

/// <summary>The city as the place of a mission. What is prepared for it goes with it.</summary>
internal static class MainLocationScene
{
    public static SceneBlueprint Blueprint
    {
        get
        {
            CityScene? city = null;
            return new("MainLocation", scene =>
            {
                var prepared = city!;
                city = null;
                prepared.Build(scene);
                scene.AddObject("Day").Add(new DayClock());
            }) { Prepare = world => (city = new()).Prepare(world) };
        }
    }
}
