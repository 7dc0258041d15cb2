/*
 * Holds the water boxes of a location and tells the picture how high the water stands at a point.
 * AddTo builds them as components on the place; OnEnable installs the lookup and OnDisable removes
 * it.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Location.Water;

/// <summary>All water of a location. Where boxes overlap, the first one counts.</summary>
public sealed class WaterHelper : Component
{
    public required WaterBounds[] Bounds { get; init; }

    public static void AddTo(SceneObject place, IEnumerable<Box> boxes)
        => place.Add(new WaterHelper { Bounds = [.. boxes.Select(box => place.Add(new WaterBounds { Center = box.Centre, Size = box.Size }))] });

    protected override void OnEnable() => World.Picture.WaterAt = SurfaceAbove;

    protected override void OnDisable()
    {
        // Delegates are equal when target and method match, so a lookup that another helper has
        // installed since is left alone.
        if (World.Picture.WaterAt == SurfaceAbove) World.Picture.WaterAt = null;
    }

    private float? SurfaceAbove(Vector3 point)
    {
        foreach (var water in Bounds)
            if (water.GetWaterInteraction(point, out float height)) return height;
        return null;
    }
}
