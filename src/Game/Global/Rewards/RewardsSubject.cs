using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Rewards.PopUp;

namespace Halyard.Game.Global.Rewards;

/// <summary>Achievements, daily tasks and login rewards.</summary>
internal sealed class RewardsSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        MenuRewardView.AddTo(game.Canvas);
        game.Services.Add(new NoDailyTasks());
        game.Services.Add(new NoDailyRewards());
        game.Services.Add(new NoAchievements());
        game.Cheats.Add(new TaskCheat());
    }
}
