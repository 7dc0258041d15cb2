using Halyard.City.Plan;

namespace Halyard.City;

/// <summary>A site and the height on which it stands.</summary>
public sealed record Landmark(SitePlan Plan, float Ground);
