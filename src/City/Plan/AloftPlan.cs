using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>The quests after which a floating site is there and is moored, and the place where one arrives on it.</summary>
/// <param name="Shows">Id of the quest after which it is seen.</param>
/// <param name="Moors">Id of the quest after which ropes hold it.</param>
/// <param name="Arrival">Metres from the middle of its top.</param>
public sealed record AloftPlan(string Shows, string Moors, Vector2 Arrival);
