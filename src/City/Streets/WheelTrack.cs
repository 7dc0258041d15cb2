using System.Numerics;

namespace Halyard.City.Streets;

/// <summary>A piece of the two tracks that tyres polish into the asphalt of a lane.</summary>
public readonly record struct WheelTrack(TrackEnd From, TrackEnd To);

/// <summary>One end of a piece of wheel track.</summary>
/// <param name="Height">Of the road where it is off the ground, else NaN.</param>
/// <param name="Strength">Opacity of the track, from 0 to 1.</param>
public readonly record struct TrackEnd(Vector2 At, Vector2 Ahead, float Height, float Strength);
