using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>
/// A straight-walled body. Wall i leads from corner i to the next one, counter-clockwise. It begins underground at Bottom, its storeys
/// count from Floor, its walls end at Top; RoofHeight is 0 for a flat roof. Gables tells for each wall whether a pitched roof ends there
/// upright.
/// </summary>
public sealed record Building(
    Vector2[] Corners,
    BuildingForm Form,
    float Bottom,
    float Floor,
    float Top,
    float RoofHeight,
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

    /// <summary>From the ground up to the ground floor.</summary>
    public const float Doorstep = 0.15f;

    private Area? outline;

    /// <summary>Houses with ground of their own all round, which is made level for them.</summary>
    public bool StandsAlone => Form is BuildingForm.House or BuildingForm.Slab or BuildingForm.Shed or BuildingForm.Stack;

    /// <summary>All but containers have doors and windows.</summary>
    public bool HasFronts => Form != BuildingForm.Stack;

    /// <summary>A part of a tower that stands on another.</summary>
    public bool IsUpperPart => Form is BuildingForm.Shaft or BuildingForm.Crown;

    /// <summary>Whether its roof reaches out over its walls.</summary>
    public bool HasEaves => RoofHeight > 0 && Form is BuildingForm.House or BuildingForm.Shed;

    /// <summary>The height of the ground at each corner; empty where it is level.</summary>
    public float[] Pavement { get; init; } = [];

    /// <summary>For each party wall, the height up to which the neighbour hides it; empty if they are all hidden.</summary>
    public float[] Neighbours { get; init; } = [];

    public Area Outline => outline ??= Area.Of(Corners);

    /// <summary>The same number for the same building at every start.</summary>
    public int Seed => Math.Abs((int)(Corners[0].X * 8) * 7919 + (int)(Corners[0].Y * 8));
}
