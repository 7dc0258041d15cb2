using Halyard.Game.Bindora;
using Halyard.Game.Mission.Player.Displays;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Player;

public sealed class DisplayTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("halyard-saves-").FullName;

    [Fact]
    public void Armour_of_the_last_game_is_on_the_screen_from_the_start()
    {
        using (var yard = new Yard(saveFolder: folder))
        {
            Assert.False(ShowsArmour(yard));
            yard.Do("armour 60");
            yard.Run(0.1);
            Assert.True(ShowsArmour(yard));
        }
        using var later = new Yard(saveFolder: folder);
        Assert.Equal(60, later.Player.GetPlayerArmor());
        Assert.True(ShowsArmour(later));
    }

    public void Dispose() => Directory.Delete(folder, true);

    private static bool ShowsArmour(Yard yard)
    {
        using var _ = yard.World.Enter();
        return SceneContext.Instance.Object.Scene.Find<PlayerArmorSliderDisplay>() != null;
    }
}
