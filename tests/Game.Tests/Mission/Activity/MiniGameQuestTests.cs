/*
 * Checks that a quest starts its small game once the hero stands at its place, and that both end
 * together. The list from Ends is taken before the quest begins and fills while frames pass, so it
 * can be compared after the game. The last test has no quest: it spins the wheel of the saloon and
 * reads the countdown on its card.
 */
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Mission.Activity.MiniGames.Treadmill;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

/// <summary>Quests lead to a small game and start it by themselves.</summary>
public sealed class MiniGameQuestTests
{
    private const string Hack = "{ 'task': 'ATMHackingTask', 'at': [0, 0, 7] }", Run = "{ 'task': 'TrainerTreadmillTask', 'at': [8, 0, -1] }";

    [Theory]
    [InlineData(true, 2100)]
    [InlineData(false, 0)]
    public void A_hack_decides_the_quest_and_pays_by_itself(bool isWon, int pay)
    {
        using var yard = Yard.WithPastimes();
        var ends = yard.Ends();
        int before = yard.Money;
        yard.Begin(Hack);
        yard.Run(0.5);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        // Half a second into the quest he still has his default actor. The step to the machine
        // starts the game, without a tap on E.
        yard.Put(0, 0.05f, 6, 0);
        yard.RunUntil(() => yard.Actor == nameof(AtmHackingActor), 1);
        if (isWon) yard.Rob();
        else yard.Tap("Escape");
        yard.Run(0.5);
        // A hack that is won ends the quest with true, one left by Escape with false, and in both
        // cases the quest ends exactly once.
        Assert.Equal([isWon], ends);
        Assert.Equal((pay, "DefaultPlayerActor", false, true), (yard.Money - before, yard.Actor, yard.IsPaused, yard.ShowsHud));
    }

    [Fact]
    public void A_quest_given_up_on_the_treadmill_ends_the_run_without_harm()
    {
        using var yard = Yard.WithPastimes();
        var ends = yard.Ends();
        yard.Begin(Run);
        yard.Put(8, 0.05f, -2);
        yard.RunUntil(() => yard.Actor == nameof(TreadmillActor), 1);
        yard.Run(3);
        yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: false));
        yard.Run(3);
        Assert.Equal([false], ends);
        // Full health shows that giving up took him off the belt without the fall that costs a
        // runner health.
        Assert.Equal(("DefaultPlayerActor", 100, true), (yard.Actor, yard.Player.GetPlayerHP(), yard.ShowsHud));
    }

    [Fact]
    public void After_the_free_spin_the_card_at_the_wheel_tells_the_time_until_the_next()
    {
        using var yard = Yard.Saloon();
        yard.Run(1);
        if (yard.IsPaused) yard.LeaveReward();
        yard.Put(5.9f, -0.7f, 3.3f);
        yard.Run(0.5);
        var cards = yard.Find<IActivityOfferPanel>();
        Assert.True(cards.Shown!.IsOpen);
        var wheel = yard.Find<CasinoWheelOfFortuneManager>();
        yard.In(() => yard.Find<ICommonGameUIController>().OpenGambles(GambleType.WheelOfFortune));
        yard.In(wheel.StopFortuneWheel);
        yard.In(() => wheel.GetReward(doubleReward: false, ""));
        yard.In(yard.Find<ICanvasManager>().OpenSceneView);
        yard.Run(1);
        Assert.False(cards.Shown!.IsOpen);
        // The next spin is a day away, 86,400 seconds, less what has passed on the world's clock
        // since the reward. The range leaves 100 seconds for that.
        Assert.InRange(cards.Shown.CountsTo!.Value - yard.World.Clock.Now, 86_300, 86_400);
    }
}
