/*
 * Checks that the hour of the day survives a restart: two yards run one after the other on the
 * same save folder, and the second must begin at the 22 where the first was left, not at the 9 of
 * a new game.
 */
using Halyard.Game.Mission.Location;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Location;

public sealed class DayClockTests
{
    [Fact]
    public void Whoever_leaves_the_game_by_night_comes_back_by_night()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (var yard = new Yard(saveFolder: folder))
        {
            Assert.Equal(9, Begin(yard), 0.1);
            yard.World.Picture.Hour = 22;
            yard.Run(6);
        }
        using (var yard = new Yard(saveFolder: folder)) Assert.Equal(22, Begin(yard), 0.2);

        static float Begin(Yard yard)
        {
            using (yard.World.Enter()) yard.World.Scenes.Active.AddObject("Day").Add(new DayClock { GoesOn = true });
            yard.Run(0.1);
            return yard.World.Picture.Hour;
        }
    }
}
