using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Mission.Map;

/// <summary>The named places of a location.</summary>
public sealed class MapPlacesHelper : Component
{
    public required MapPlace[] Places { get; init; }

    /// <summary>The height of the bare ground at a point; without it all is level.</summary>
    public Func<Vector2, float>? GroundAt { get; init; }

    /// <summary>Gives a location that is no more than a room one spot that serves as every kind of place.</summary>
    public static void AddTo(Scene scene, Vector3 arrival)
    {
        var start = scene.AddObject("Start").Transform;
        start.Position = arrival;
        scene.AddObject("Places").Add(new MapPlacesHelper { Places = [.. Enum.GetValues<PlaceType>().Select(type => new MapPlace(type, $"{type}", start))] });
    }

    /// <summary>The first place of a kind.</summary>
    public Transform GetMapPlacePoint(PlaceType placeType)
        => Array.Find(Places, place => place.PlaceType == placeType)?.PlacePoint
            ?? throw new ArgumentException($"Not found map place for type '{placeType}'.", nameof(placeType));
}
