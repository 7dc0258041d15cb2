using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Rewards;

/// <summary>The rewards of a mission and their pop-up.</summary>
internal sealed class MissionRewardsSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        mission.AddHolder("Rewards").Add(new RewardManager());
        GameRewardView.AddTo(mission.Canvas);
    }
}
