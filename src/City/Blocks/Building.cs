using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>
/// A prism-shaped building. Wall i leads from corner i to the next one, counter-clockwise. It starts underground at Bottom, its storeys count from
/// Floor, its walls end at Top; RoofHeight is 0 for a flat roof. Gables tells for each wall whether a pitched roof ends there upright.
/// </summary>
public sealed record Building(
    Vector2[] Corners,
    BuildingForm Form,
    float Bottom,
    float Floor,
    float Top,
    float RoofHeight,
    string Facade,
    PaintColour Wall,
    PaintColour Tint,
    WallUse[] Walls,
    bool[] Gables,
    bool HasShops)
{
    public const float Storey = 3.2f;

    /// <summary>Extra height of the ground floor in metres.</summary>
    public const float TallerGroundFloor = 0.8f;

    /// <summary>Height of the ground floor above the ground in metres.</summary>
    public const float Doorstep = 0.15f;

    private Area? outline;

    /// <summary>Whether the house has ground of its own all round, which is levelled for it.</summary>
    public bool StandsAlone => Form is BuildingForm.House or BuildingForm.Slab or BuildingForm.Shed or BuildingForm.Stack;

    /// <summary>Whether the building has doors and windows, as all but containers do.</summary>
    public bool HasFronts => Form != BuildingForm.Stack;

    /// <summary>Whether it is a part of a tower that stands on another.</summary>
    public bool IsUpperPart => Form is BuildingForm.Shaft or BuildingForm.Crown;

    /// <summary>Whether its roof overhangs its walls.</summary>
    public bool HasEaves => RoofHeight > 0 && Form is BuildingForm.House or BuildingForm.Shed;

    /// <summary>Ground height at each corner; empty where it is level.</summary>
    public float[] Pavement { get; init; } = [];

    /// <summary>For each party wall, the height up to which the neighbour hides it; empty if they are all hidden.</summary>
    public float[] Neighbours { get; init; } = [];

    public Area Outline => outline ??= Area.Of(Corners);

    /// <summary>Random seed of the building, the same at every start.</summary>
    public int Seed => Math.Abs((int)(Corners[0].X * 8) * 7919 + (int)(Corners[0].Y * 8));
}
