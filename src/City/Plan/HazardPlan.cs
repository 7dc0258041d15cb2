namespace Halyard.City.Plan;

/// <summary>Hazard zones beside a site.</summary>
/// <param name="Zone">Name of their record.</param>
public sealed record HazardPlan(string Zone, int Count = 1);
