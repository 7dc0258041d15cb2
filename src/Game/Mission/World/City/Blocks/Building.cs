using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Blocks;

/// <summary>
/// A straight-walled body. Wall i leads from corner i to the next one, counter-clockwise. It begins underground at Bottom, its storeys
/// count from Floor, its walls end at Top. Gables tells for each wall whether a pitched roof ends there upright.
/// </summary>
public sealed record Building(
    Area Outline,
    BuildingForm Form,
    BlockKind Kind,
    float Bottom,
    float Floor,
    float Top,
    string Facade,
    Colour Wall,
    Colour Tint,
    WallUse[] Walls,
    bool[] Gables,
    bool HasShops)
{
    public const float Storey = 3.2f;

    /// <summary>The ground floor is higher than the others by so much.</summary>
    public const float TallerGroundFloor = 0.8f;

    public Vector2[] Corners { get; } = Outline.Outline;

    public float RoofHeight => Form is BuildingForm.BackHouse ? 0 : Kind.Roof;

    /// <summary>The same number for the same building at every start.</summary>
    public int Seed => (int)(Corners[0].X * 8) * 7919 + (int)(Corners[0].Y * 8);
}
