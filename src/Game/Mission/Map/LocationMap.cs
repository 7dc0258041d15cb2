using Halyard.Engine.Models;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Map;

/// <summary>The map of a location: a square picture round its middle, north up.</summary>
public sealed class LocationMap(Func<Image> paint) : Component
{
    private readonly Lazy<Image> picture = new(paint);

    /// <summary>Metres from the middle to each edge.</summary>
    public required float HalfSide { get; init; }

    /// <summary>Painted when it is first asked for, which takes a moment; any thread may ask.</summary>
    public Image Picture => picture.Value;
}
