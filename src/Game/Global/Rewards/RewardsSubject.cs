using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Rewards;

/// <summary>Achievements, daily tasks and login rewards.</summary>
internal sealed class RewardsSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new NoRewardView());
        game.Services.Add(new NoDailyTasks());
        game.Services.Add(new NoDailyRewards());
        game.Services.Add(new NoAchievements());
        game.Cheats.Add(new TaskCheat());
    }
}
