/*
 * Starts each of two pastimes and breaks it off in one of five ways, then checks that the hero is
 * back in his normal actor, with the HUD shown and the game not paused, and that he can walk.
 */
using System.Numerics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class InterruptedGameTests
{
    [Theory]
    [InlineData("give up")]
    [InlineData("hit")]
    [InlineData("blast")]
    [InlineData("teleport")]
    [InlineData("death")]
    public void Whatever_ends_a_game_the_hero_walks_on_under_his_HUD(string end)
    {
        using var yard = Yard.WithPastimes();
        // Both games run in the same yard, so the second also shows that the first has left
        // nothing behind that blocks it.
        foreach (var begin in (Action[])[yard.Hack, yard.GetOn])
        {
            begin();
            if (end == "give up") yard.Tap("X");
            else if (end == "hit") yard.Do("hurt 10");
            else if (end == "blast") yard.In(() => ((IPlayerHittable)yard.Actors).PlayerExplode(Vector3.UnitY, default, 900, default));
            else if (end == "teleport") yard.Do("to 20 0.05 20 0");
            else yard.Do("die");
            yard.Run(12);
            Assert.Equal(("DefaultPlayerActor", true, false), (yard.Actor, yard.ShowsHud, yard.IsPaused));
            yard.Hold("S", 0.6);
            Assert.True(yard.Speed > 3);
        }
    }
}
