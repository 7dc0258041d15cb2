using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>The quests after which a floating site changes, and the place where one arrives on it.</summary>
/// <param name="Shows">Id of the quest after which it is seen.</param>
/// <param name="Holds">Id of the quest after which ropes hold it, badly tied.</param>
/// <param name="Moors">Id of the quest after which they hang on its mooring rings.</param>
/// <param name="Opens">Id of the quest after which it is a public park.</param>
/// <param name="Arrival">Metres from the middle of its top.</param>
public sealed record AloftPlan(string Shows, string Holds, string Moors, string Opens, Vector2 Arrival);
