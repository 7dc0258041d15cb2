using System.Numerics;
using Halyard.City.Paths;
using Halyard.City.Plan;

namespace Halyard.City;

/// <summary>A landmark's plan and the ground height on which it stands.</summary>
public sealed record Landmark(SitePlan Plan, float Ground)
{
    /// <summary>The middle of its flat roof or terrace.</summary>
    public Vector3 Top => new(Plan.At.X, Ground + FootWays.KerbHeight + (Plan.Terrace ?? Plan.Height), Plan.At.Y);
}
