using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Navigation;

/// <summary>
/// A thing that walkers go round for as long as it is switched on: a bench, a barrier, a shut gate. It counts where it stood when it was
/// switched on; things that move are for the walkers' own eyes.
/// </summary>
public sealed class NavigationObstacle : Component
{
    public Vector3 Centre { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    internal Area Outline { get; private set; } = Area.Empty;
    internal float Height { get; private set; }

    protected override void OnEnable()
    {
        var place = Transform.ToWorld(Centre);
        var size = Size * Vector3.Abs(Transform.Scale);
        var ahead = Transform.Forward;
        Outline = Area.Box(new(place.X, place.Z), new(size.X, size.Z), MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI);
        Height = place.Y - size.Y / 2;
        World.Navigation.Add(this);
    }

    protected override void OnDisable() => World.Navigation.Remove(this);
}
