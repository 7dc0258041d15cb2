namespace Halyard.Engine.Animation;

/// <summary>The state that a layer of a machine is in, and how far it has played.</summary>
/// <param name="Name">The state's name; <paramref name="NameHash"/> is the same as a number.</param>
/// <param name="Tag">What kind of state it is; empty for none.</param>
/// <param name="Progress">Share of the state that has passed. It grows on beyond 1, in a loop by 1 each round.</param>
/// <param name="Seconds">Length of one round.</param>
/// <param name="IsSwitching">The last state still shows.</param>
public readonly record struct RunningState(string Name, int NameHash, string Tag, int TagHash, float Progress, float Seconds, bool IsSwitching);
