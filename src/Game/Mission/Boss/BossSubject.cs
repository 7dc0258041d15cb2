/*
 * Puts the managers, health, effects and scripting of bosses on one holder object in a mission,
 * and has the content audit check the behaviour graph that each boss record names.
 */
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Boss.Behaviour;

namespace Halyard.Game.Mission.Boss;

/// <summary>Bosses and the city's robots.</summary>
internal sealed class BossSubject : Subject
{
    /// <summary>
    /// Used both to load the graphs and to check them, so that the audit looks at the same set as
    /// the mission.
    /// </summary>
    private const string Behaviours = "bosses";

    public override void AddTo(MissionSetup mission)
    {
        var bosses = mission.AddHolder("Boss");
        bosses.Add(new TransformerManager());
        bosses.Add(new RobotScripting());
        bosses.Add(new BehaviourLibrary<BossBehaviourController>(Behaviours));
        bosses.Add(new BossHitEffects());
        bosses.Add(new BossStatusEffects());
        bosses.Add(new BossHealth());
        bosses.Add(new LeaderHealth());
        bosses.Add(new BossFollowing());
        bosses.Add(new BossManager());
        bosses.Add(new BossScripting());
    }

    public override void AddTo(ContentAudit audit) 
        => BehaviourLibrary<BossBehaviourController>.Check(audit, Behaviours, audit.Catalogue.Records.OfType<BossInfo>().Select(boss => boss.BehaviourGraph));
}
