namespace Halyard.Game.Mission.Activity.Places;

/// <summary>An entrance of a venue, a place that is a game mode of its own.</summary>
public sealed class VenueEntrance : ActivityObject
{
    public required string GameMode { get; init; }
}
