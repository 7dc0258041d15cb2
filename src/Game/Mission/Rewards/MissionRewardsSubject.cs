/*
 * Sets up the reward side of the game in two steps. The overload for the game registers the two
 * cheats and a report on the street wheel, while the one for a mission creates the three managers
 * and adds the views to the mission's canvas. The cheats look up their managers when they are
 * typed, as those come with a mission.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Rewards;

/// <summary>The rewards of a mission, their pop-up, and the street wheel.</summary>
internal sealed class MissionRewardsSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Cheats.Add(new WheelCheat());
        game.Cheats.Add(new RewardCheat());
        // A missing view gives "Away" just as an inactive one does, because a null wheel makes the
        // comparison with true fail.
        game.Report<GameWheelOfFortuneView>("streetWheel", wheel => wheel?.IsActive() == true ? wheel.CurrentState.ToString() : "Away");
    }

    public override void AddTo(MissionSetup mission)
    {
        var holder = mission.AddHolder("Rewards");
        holder.Add(new RewardManager());
        mission.AddHolder("ResourceLoot").Add(new ResourceLootManager());
        holder.Add(new GameWheelOfFortuneManager());
        GameRewardView.AddTo(mission.Canvas);
        GameStarsView.AddTo(mission.Canvas);
        GameWheelOfFortuneView.AddTo(mission.Canvas);
    }

    private sealed class WheelCheat() : Cheat("wheel", ": the street wheel is offered at the next good moment")
    {
        protected override string Do(CommandWords words)
        {
            Find<GameWheelOfFortuneManager>().SkipWait();
            return "";
        }
    }

    private sealed class RewardCheat() : Cheat("reward", "KEY COUNT [EXPERIENCE]: pays it as a quest does")
    {
        protected override string Do(CommandWords words)
        {
            // An unknown key stops the command here, before anything is granted.
            var item = Find<IDatabaseManager>().FindInfo<IInfo>(words[0]) ?? throw new CommandException($"There is no item \"{words[0]}\".");
            Find<IRewardManager>().ShowAndGiveReward((int)words.Number(2, 0), [new(new(item.GetName()), (int)words.Number(1))], RewardedAdsPlacements.DblQuest);
            return "";
        }
    }
}
