namespace Halyard.Game.Mission.Behaviour;

/// <summary>Runs a behaviour graph for one person, boss or car, and holds all of its state.</summary>
/// <typeparam name="TRunner">The deriving class, which actions and decisions get.</typeparam>
public abstract class BehaviourRunner<TRunner> where TRunner : BehaviourRunner<TRunner>
{
    private BehaviourGraph<TRunner>? behaviourGraph;

    public BehaviourNode<TRunner>? CurrentState { get; private set; }

    /// <summary>The machine node whose sub-graph runs. There is one level of them.</summary>
    public BehaviourNode<TRunner>? CurrentBehaviourMachine { get; private set; }

    public string CurrentStateName => CurrentState?.Name ?? "";

    /// <summary>True while the actions run for the first time since the state was entered.</summary>
    public bool IsFirstTick { get; private set; }

    /// <summary>Time at which a decision of the current state began to wait, if one has.</summary>
    public double? WaitTimeFloat { get; private set; }

    public bool IsInit() => CurrentState != null;

    /// <summary>Whether so many seconds have passed since a decision first asked in the current state.</summary>
    public bool HasWaited(double now, float seconds) => now - (WaitTimeFloat ??= now) > seconds;

    public void DeInit() => (behaviourGraph, CurrentState, CurrentBehaviourMachine) = (null, null, null);

    /// <summary>Runs the actions of the current state, then takes the first transition that leads anywhere.</summary>
    public virtual void ProcessUpdate()
    {
        if (CurrentState is not { } state) return;
        foreach (var action in state.Actions)
        {
            action.DoAction((TRunner)this);
            // An action may release whoever runs the graph.
            if (!IsInit()) return;
        }

        IsFirstTick = false;
        var next = AskGlobal(behaviourGraph) ?? AskGlobal(CurrentBehaviourMachine?.BehaviourMachine) ?? GetNextState(state);
        if (next != null && IsInit()) SetNextState(next);
    }

    protected void SetBehaviourGraph(BehaviourGraph<TRunner> graph)
    {
        DeInit();
        behaviourGraph = graph;
        if (graph.StartState is { } start) SetNextState(start);
    }

    /// <summary>Called at every transition, also at one that leads back into the same state.</summary>
    protected virtual void OnStateChange() { }

    private BehaviourNode<TRunner>? AskGlobal(BehaviourGraph<TRunner>? graph)
    {
        foreach (var (blockers, transition) in graph?.GlobalTransitions ?? [])
        {
            if (!IsInit()) return null;
            if (!IsBlockedBy(blockers) && transition.GetResult((TRunner)this) is { } next) return next;
        }

        return null;
    }

    private bool IsBlockedBy(BehaviourNode<TRunner>[] blockers)
    {
        foreach (var blocker in blockers)
            if (blocker == CurrentState || blocker == CurrentBehaviourMachine) return true;
        return false;
    }

    private BehaviourNode<TRunner>? GetNextState(BehaviourNode<TRunner> state)
    {
        foreach (var transition in state.Transitions)
            if (IsInit() && transition.GetResult((TRunner)this) is { } next) return next;
        return null;
    }

    private void SetNextState(BehaviourNode<TRunner> next)
    {
        WaitTimeFloat = null;
        OnStateChange();
        IsFirstTick = true;
        if (CurrentBehaviourMachine is { } machine && next == machine.BehaviourMachine!.ExitState) next = machine.ExitTransition!;
        // A global transition of the outer graph leaves the machine, too; else the sub-graph's own would pull the runner back in.
        if (next.Graph == behaviourGraph) CurrentBehaviourMachine = next.BehaviourMachine != null ? next : null;
        CurrentState = next.BehaviourMachine is { } subGraph ? subGraph.StartState : next;
    }
}
