using System.Numerics;

namespace Halyard.Game.Mission.World.City.Streets;

/// <summary>A painted stripe from one point to another, on the roads of one level.</summary>
public readonly record struct RoadMark(MarkKind Kind, Vector2 From, Vector2 To, float Width, int Level = 0);
