using System.Numerics;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>A flat part of a roof. Along is the way of its eaves; a gable is an upright wall below the roof.</summary>
public readonly record struct RoofFace(Vector3[] Corners, Vector2 Along, bool IsGable);
