using System.Numerics;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Location.Ambient;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Lets trains run on the viaduct of the metro.</summary>
internal static class CityRailway
{
    /// <summary>Metres from the ballast to the top of the rails.</summary>
    private const float RailHeight = 0.12f;

    public static void AddTo(SceneObject root, RoadDeck deck, CityPlan plan)
    {
        var platforms = plan.Places.Select(deck.FindPlatforms).OfType<int>().Select(first => deck.Line[first + RoadDeck.PlatformSpans / 2]).ToArray();
        if (platforms.Length < 2) return;
        root.AddChild("Railway").Add(new Railway { Tracks = [FindTrack(-RoadDeck.TrackFromMiddle), FindTrack(RoadDeck.TrackFromMiddle)], Platforms = platforms });

        Vector3[] FindTrack(float aside) => [.. deck.Line.Zip(deck.Aside, (point, right) => point + right * aside + Vector3.UnitY * RailHeight)];
    }
}
