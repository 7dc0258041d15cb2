using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City;

/// <summary>A site and the height on which it stands.</summary>
public sealed record Landmark(SitePlan Plan, float Ground);
