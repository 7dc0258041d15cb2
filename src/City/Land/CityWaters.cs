using Halyard.City.Plan;
using Halyard.Engine;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>The sea and the lakes as axis-aligned boxes.</summary>
public static class CityWaters
{
    public static List<Box> Find(CityPlan plan, Ground ground)
    {
        var boxes = new List<Box>();
        var lakes = new List<Area>();
        foreach (var water in plan.Waters)
        {
            if (water.Kind != WaterKind.Lake) continue;
            var area = Area.Of(water.Points).Grow(30);
            lakes.Add(area);
            boxes.AddRange(WaterDivider.Divide(ground, water.Level, area.Contains));
        }
        boxes.AddRange(WaterDivider.Divide(ground, 0, place => !lakes.Exists(lake => lake.Contains(place))));
        return boxes;
    }
}
