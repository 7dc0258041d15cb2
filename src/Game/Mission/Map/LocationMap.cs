using System.Numerics;
using Halyard.City.Look;
using Halyard.Engine.Interface;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Map.Drawing;

namespace Halyard.Game.Mission.Map;

/// <summary>The map image of a location: a square round its centre, north up. Any part of it can be rendered at any scale.</summary>
public sealed class LocationMap : Component
{
    /// <summary>Half the side of the map of a location without a picture, in metres.</summary>
    public const float BlankHalfSide = 1200;

    private MapTiles? printed, quiet;
    private bool hasOverview;

    /// <summary>Renders a square of the map around a centre. Called on workers.</summary>
    public delegate Image Painter(Vector2 middle, float halfSide, int pixels, bool isQuiet);

    public required Painter Paint { get; init; }

    /// <summary>Metres from the middle to each edge.</summary>
    public required float HalfSide { get; init; }

    /// <summary>Metres from the middle to the farthest land in the east or west, and in the north or south, where the picture shows more than that.</summary>
    public Vector2? Shore { get; init; }

    /// <summary>Size of the location beside the city's, by which all views of the map are narrower.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>The colour beyond its edges, for the printed or the quiet ink.</summary>
    public required Func<bool, Colour> BackgroundOf { get; init; }

    public required Func<Vector2, float> HeightAt { get; init; }

    /// <summary>The quarters, each where its name is written.</summary>
    public (string Name, Vector2 Place)[] Names { get; init; } = [];

    /// <summary>Gives the name of the part of the location around a place; empty where it has none.</summary>
    public Func<Vector2, string> NameAt { get; init; } = static _ => "";

    /// <summary>The map of a location that is a single structure.</summary>
    /// <param name="plan">Its floor.</param>
    /// <param name="halfSide">Metres from the middle to each edge.</param>
    /// <param name="scale">Size beside the city's.</param>
    public static LocationMap Of(FloorPlan plan, float halfSide, float scale) => new()
    {
        Paint = (middle, reach, pixels, isQuiet) => plan.Paint(middle, reach, pixels, MapInk.Of(isQuiet)),
        HalfSide = halfSide,
        Scale = scale,
        BackgroundOf = isQuiet => ColourOf(plan.BackgroundOf(MapInk.Of(isQuiet))),
        HeightAt = _ => 0,
    };

    /// <summary>A colour of the map's ink on the interface.</summary>
    public static Colour ColourOf(City.Plan.PaintColour ink) => ink.Bytes is var (red, green, blue) ? new(red, green, blue) : default;

    internal MapTiles TilesOf(bool isQuiet) => isQuiet ? quiet ??= new(this, isQuiet) : printed ??= new(this, isQuiet);

    protected override void OnStep()
    {
        printed?.Tidy();
        quiet?.Tidy();
        if (!hasOverview && !World.Scenes.WaitsForPreparation) hasOverview = TilesOf(isQuiet: false).PaintAhead();
    }
}
