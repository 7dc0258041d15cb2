using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Mission.Activity.MiniGames.Treadmill;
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
        yard.Put(0, 0.05f, 6, 0);
        yard.RunUntil(() => yard.Actor == nameof(AtmHackingActor), 1);
        if (isWon) yard.Rob();
        else yard.Tap("Escape");
        yard.Run(0.5);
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
        Assert.Equal(("DefaultPlayerActor", 100, true), (yard.Actor, yard.Player.GetPlayerHP(), yard.ShowsHud));
    }
}
