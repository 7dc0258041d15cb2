/*
 * Checks in one run how experience turns into levels, skill points, healing and a single event.
 * The sums build on each other, so a changed amount shifts all the checks after it.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Player;

public class ExperienceTests
{
    [Fact]
    public void A_leap_over_two_levels_is_told_once_and_paid_twice()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        var (experience, storage) = (SceneContext.Instance.GetBean<IExpManager>(), SceneContext.Instance.GetBean<IStorageManager>());
        var told = new List<LevelEventParameters>();
        experience.AddListener<PlayerLevelUpEvent>(news => told.Add(news.LevelParameters), EventContextType.Scene);
        int points = storage.SkillPoints;
        // He is hurt so that full health after the leap shows that rising a level heals.
        yard.Do("hurt 50");

        experience.AddExperience(50);
        Assert.Equal((1, 0.5f), (experience.GetCurrentLevel(), experience.GetLevelProgress()));
        // The first 50 were half a level, so level one takes 100. The 340 make 390 in all, which
        // ends exactly at the start of level three, and the two levels bring five skill points
        // each.
        experience.AddExperience(340);
        Assert.Equal([new(1, 3)], told);
        Assert.Equal((3, points + 10), (storage.Lvl, storage.SkillPoints));
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());

        // Ten, and six percent more for each of his three levels, of the 490 to the next one.
        experience.AddExperience(ExperienceGainEventType.DestroyVehicle);
        Assert.Equal(11.8f / 490, experience.GetLevelProgress(), 4);
    }
}
