namespace Halyard.Game.Mission.Behaviour;

/// <summary>A hierarchical state machine as it is authored in content/behaviour; also the sub-graph of a machine node.</summary>
public sealed class BehaviourGraph<TRunner>
{
    public BehaviourNode<TRunner>? StartState { get; internal set; }

    /// <summary>Marker node that leads out of a sub-graph.</summary>
    public BehaviourNode<TRunner>? ExitState { get; internal set; }

    /// <summary>Transitions that are open from any state, asked before the current state's own.</summary>
    public GlobalTransition<TRunner>[] GlobalTransitions { get; internal set; } = [];
}

/// <summary>A state, or a machine node, which stands for a whole sub-graph and is never current itself.</summary>
public sealed class BehaviourNode<TRunner>(string name, BehaviourGraph<TRunner> graph)
{
    public string Name { get; } = name;
    public BehaviourGraph<TRunner> Graph { get; } = graph;
    public BehaviourAction<TRunner>[] Actions { get; internal set; } = [];
    public Transition<TRunner>[] Transitions { get; internal set; } = [];

    /// <summary>The sub-graph of a machine node.</summary>
    public BehaviourGraph<TRunner>? BehaviourMachine { get; internal set; }

    /// <summary>The node that follows when the sub-graph is left.</summary>
    public BehaviourNode<TRunner>? ExitTransition { get; internal set; }

    public override string ToString() => Name;
}

/// <summary>A transition to one node if all decisions hold, and to another one otherwise. Without a node the next transition is tried.</summary>
public sealed record Transition<TRunner>(BehaviourDecision<TRunner>[] Decisions, BehaviourNode<TRunner>? TrueState,
    BehaviourNode<TRunner>? FalseState)
{
    /// <summary>Stops at the first decision that fails: some decisions fire a weapon or start a timer when they are asked.</summary>
    public BehaviourNode<TRunner>? GetResult(TRunner runner)
    {
        foreach (var decision in Decisions)
            if (!decision.GetDecision(runner)) return FalseState;
        return TrueState;
    }
}

/// <summary>A transition from any state but its blockers. A machine node blocks it in all states of its sub-graph.</summary>
public sealed record GlobalTransition<TRunner>(BehaviourNode<TRunner>[] Blockers, Transition<TRunner> Transition);
