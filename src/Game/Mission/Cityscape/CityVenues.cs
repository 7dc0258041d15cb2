using System.Numerics;
using Halyard.City;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Finds the entrances of the casino and the arena at their landmarks.</summary>
internal sealed class CityVenues(CityContent city)
{
    /// <summary>
    /// The venues by the kind of their place. Entrances are in the landmark's frame, the one on the street first: there its sign hangs, and the map has its icon.
    /// A height counts from the water.
    /// </summary>
    private static readonly Dictionary<string, Venue> Venues = new()
    {
        ["Casino"] = new("Even Keel", GameModeType.Casino, new("casino", "The Even Keel"), QuestMarkers.Casino,
            [new(-20.4f, null, -5.3f, 90), new(-6.2f, 7.9f, -5.4f, 90)]),
        ["Arena"] = new("Drydock terraces", GameModeType.ArenaBoss1, new("arena", "The Drydock"), QuestMarkers.Arena,
            [new(0, null, -42.6f, 0), new(0, -6.95f, 35, 0)]),
    };

    /// <summary>The spot before the entrance on the street, with the face to it; null for a place that is no venue.</summary>
    public Standpoint? FindSpot(PlacePlan place) => Venues.TryGetValue(place.Kind, out var venue) ? Locate(venue, venue.Entrances[0]) : null;

    public void AddTo(SceneObject root)
    {
        foreach (var venue in Venues.Values)
            foreach (var entrance in venue.Entrances)
            {
                var point = root.AddChild(venue.Landmark);
                var (spot, rotation) = Locate(venue, entrance);
                point.Transform.Place(spot, rotation);
                point.Add(new VenueEntrance { GameMode = venue.Mode, OfferDescription = venue.Offer, VisualTemplate = venue.Marker });
            }
    }

    private Standpoint Locate(Venue venue, Entrance entrance)
    {
        var site = city.Plan.Sites.First(site => site.Name == venue.Landmark);
        var way = Vector3.Transform(new(entrance.Right, 0, entrance.Ahead), Rotations.Yaw(site.Turn));
        var place = site.At + new Vector2(way.X, way.Z);
        return new(new(place.X, entrance.Height ?? city.Ground.Heights.At(place), place.Y), Rotations.Yaw(site.Turn + entrance.Turn));
    }

    private readonly record struct Entrance(float Right, float? Height, float Ahead, float Turn);

    private sealed record Venue(string Landmark, string Mode, ActivityOffer Offer, Template Marker, Entrance[] Entrances);
}
