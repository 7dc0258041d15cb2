using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Behaviour;

/// <summary>
/// An action of a behaviour graph. One instance is shared by everybody who runs the graph, so it holds only its authored settings and injected
/// services.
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

/// <summary>Negates a decision, written as "!" before it.</summary>
internal sealed class NegatedDecision<TRunner>(BehaviourDecision<TRunner> decision) : BehaviourDecision<TRunner>
{
    public override bool GetDecision(TRunner runner) => !decision.GetDecision(runner);
}
