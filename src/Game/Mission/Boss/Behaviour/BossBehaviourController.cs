/*
 * Ties the generic behaviour runner to one boss: actions and decisions get this runner, act on the
 * boss through Controller and measure time by Now.
 */
using Halyard.Engine.Time;
using Halyard.Game.Mission.Behaviour;

namespace Halyard.Game.Mission.Boss.Behaviour;

internal abstract class BossAction : BehaviourAction<BossBehaviourController>;

internal abstract class BossDecision : BehaviourDecision<BossBehaviourController>;

/// <summary>Runs the behaviour graph of one boss.</summary>
internal sealed class BossBehaviourController(BaseBossController controller, Clock clock) : BehaviourRunner<BossBehaviourController>
{
    public BaseBossController Controller => controller;
    public double Now => clock.Now;

    /// <summary>
    /// Needs the base qualifier, since the bare name would call this method again without end.
    /// </summary>
    public new void SetBehaviourGraph(BehaviourGraph<BossBehaviourController> graph) => base.SetBehaviourGraph(graph);

    protected override void OnStateChange() => controller.JustChangedState();
}
