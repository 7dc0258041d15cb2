using Halyard.Engine.Scenes;
using Halyard.Game.Mission.Cityscape;
using Halyard.Game.Mission.Location;

namespace Halyard.Game.Launch;

/// <summary>The city as the location of a mission, with what is prepared for it.</summary>
internal static class MainLocationScene
{
    /// <summary>Time of day at which the hero arrives on the hill, so that the sun sets while he is there.</summary>
    private const float Afternoon = 15.5f;

    public static SceneBlueprint Blueprint => Make("MainLocation", isAloft: false);

    /// <summary>The stolen hill, with the city below it.</summary>
    public static SceneBlueprint Aloft => Make("ExternalLocation0", isAloft: true);

    private static SceneBlueprint Make(string name, bool isAloft)
    {
        CityScene? city = null;
        return new(name, scene =>
        {
            var prepared = city!;
            city = null;
            prepared.Build(scene);
            scene.AddObject("Day").Add(isAloft ? new DayClock { FirstHour = Afternoon } : new DayClock { GoesOn = true });
        }) { Prepare = world => (city = new() { IsAloft = isAloft }).Prepare(world) };
    }
}
