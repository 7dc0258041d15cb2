using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>Finds the style of street furniture at a position.</summary>
internal sealed class QuarterStyles(CityPlan plan)
{
    private readonly (AreaFinder Area, FurniturePlan Style)[] quarters =
        [.. plan.Quarters.Select(quarter => (new AreaFinder(Area.Of(quarter.At)), plan.Furniture[quarter.Kind]))];

    public FurniturePlan At(Vector2 spot)
    {
        foreach (var (area, style) in quarters)
            if (area.Has(spot)) return style;
        return plan.Furniture["wild"];
    }

    /// <summary>The furniture of a kind of block, which may be an exception in its quarter.</summary>
    public FurniturePlan Of(BlockKind kind) => plan.Furniture[plan.Kinds.First(known => ReferenceEquals(known.Value, kind)).Key];
}
