namespace Halyard.City.Plan;

/// <summary>A position for a person at a bench, a stall or a table. Within the thing's outline it is a seat.</summary>
/// <param name="At">Metres to the right of the thing's middle and ahead of it.</param>
/// <param name="Turn">Degrees from where its front looks.</param>
/// <param name="Share">Which share of these things has it.</param>
/// <param name="OffWays">Distance in metres that the place must keep from the middle of every footway.</param>
/// <param name="Doings">Keys of the animation sets that one takes turns with there; none leaves it to whoever comes.</param>
public sealed record StandingPlan(float[] At, float Turn = 0, float Share = 1, float OffWays = 0, string[]? Doings = null);
