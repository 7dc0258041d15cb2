using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Map.Drawing;

namespace Halyard.Game.Mission.Map;

/// <summary>The map image of a location: a square round its centre, north up. Any part of it can be rendered at any scale.</summary>
public sealed class LocationMap : Component
{
    /// <summary>For locations without a picture.</summary>
    public const float BlankHalfSide = 1200;

    private MapTiles? printed, quiet;
    private bool hasOverview;

    /// <summary>Renders a square of the map around a centre. Called on workers.</summary>
    public delegate Image Painter(Vector2 middle, float halfSide, int pixels, bool isQuiet);

    public required Painter Paint { get; init; }

    /// <summary>Metres from the middle to each edge.</summary>
    public required float HalfSide { get; init; }

    /// <summary>The colour beyond its edges, for the printed or the quiet ink.</summary>
    public required Func<bool, Colour> BackgroundOf { get; init; }

    public required Func<Vector2, float> HeightAt { get; init; }

    /// <summary>The quarters, each where its name is written.</summary>
    public (string Name, Vector2 Place)[] Names { get; init; } = [];

    internal MapTiles TilesOf(bool isQuiet) => isQuiet ? quiet ??= new(this, isQuiet) : printed ??= new(this, isQuiet);

    protected override void OnStep()
    {
        printed?.Tidy();
        quiet?.Tidy();
        if (!hasOverview && !World.Scenes.WaitsForPreparation) hasOverview = TilesOf(isQuiet: false).PaintAhead();
    }
}
