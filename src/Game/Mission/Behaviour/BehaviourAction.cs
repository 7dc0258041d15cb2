using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Behaviour;

/// <summary>
/// A verb of a behaviour graph. One instance serves everybody who runs the graph, so it holds only its authored settings and the services
/// that are injected into it.
/// </summary>
/// <typeparam name="TRunner">Who runs the graph: the controller of a person, a boss or a car.</typeparam>
public abstract class BehaviourAction<TRunner> : ISubBean
{
    /// <summary>Called in every tick while its state is current.</summary>
    public abstract void DoAction(TRunner runner);
}

/// <summary>A condition of a behaviour graph, shared like a <see cref="BehaviourAction{TRunner}"/>.</summary>
public abstract class BehaviourDecision<TRunner> : ISubBean
{
    public abstract bool GetDecision(TRunner runner);
}

/// <summary>A decision with "!" before it.</summary>
internal sealed class NegatedDecision<TRunner>(BehaviourDecision<TRunner> decision) : BehaviourDecision<TRunner>
{
    public override bool GetDecision(TRunner runner) => !decision.GetDecision(runner);
}
