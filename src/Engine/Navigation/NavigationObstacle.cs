using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Navigation;

/// <summary>
/// Cuts its outline out of the navmesh while it is enabled: a bench, a barrier, a shut gate. Its position is read when it is enabled; things that
/// move are left to the walkers' local avoidance.
/// </summary>
public sealed class NavigationObstacle : Component
{
    public Vector3 Centre { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    internal Area Outline { get; private set; } = Area.Empty;

    /// <summary>The outline's bounds. Each tile compares them with its own, and an area would measure itself anew each time.</summary>
    internal Vector2 Min { get; private set; }
    internal Vector2 Max { get; private set; }

    internal float Height { get; private set; }

    protected override void OnEnable()
    {
        var place = Transform.ToWorld(Centre);
        var size = Size * Vector3.Abs(Transform.Scale);
        var ahead = Transform.Forward;
        Outline = Area.Box(new(place.X, place.Z), new(size.X, size.Z), ahead.Yaw());
        (Min, Max) = (Outline.Min, Outline.Max);
        Height = place.Y - size.Y / 2;
        World.Navigation.Add(this);
    }

    protected override void OnDisable() => World.Navigation.Remove(this);
}
