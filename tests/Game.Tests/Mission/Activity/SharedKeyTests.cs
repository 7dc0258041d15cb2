using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class SharedKeyTests
{
    /// <summary>A treadmill stands at 8, 0 and a car to its left; the key is for whichever is nearer.</summary>
    [Theory]
    [InlineData(7.4f, true)]
    [InlineData(6.15f, false)]
    public void The_interact_key_takes_the_card_unless_a_car_is_nearer(float x, bool takesCard)
    {
        using var yard = Yard.WithPastimes();
        yard.Put(8, 0.05f, 0, -90);
        yard.Cheat("spawn Vehicle/Car/SedanA 4");
        yard.Run(1);
        yard.Put(x, 0.05f, 0, -90);
        yard.Run(1);
        Assert.Equal(takesCard, yard.Find<IActivityOfferPanel>().Shown != null);
        yard.Tap("E");
        yard.Run(1);
        Assert.Equal(takesCard ? "TreadmillActor" : "GoToCarPlayerActor", yard.Actor);
    }
}
