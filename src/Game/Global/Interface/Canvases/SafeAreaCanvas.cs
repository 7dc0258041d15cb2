using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>Keeps every <see cref="SafeAreaPanel"/> on its canvas within the safe area, clear of a notch and of the system's own bars.</summary>
public sealed class SafeAreaCanvas : Component
{
    private SafeAreaPanel[] panelsWithSafeAreaReaction = [];
    private Canvas canvas = null!;
    private Vector4 lastSafeArea = new(0, 0, 1, 1);

    protected override void OnStart()
    {
        canvas = Object.Get<Canvas>();
        panelsWithSafeAreaReaction = [.. Object.AllBelow<SafeAreaPanel>(withInactive: true)];
    }

    protected override void OnFrame()
    {
        var area = GetSafeArea();
        if (area == lastSafeArea) return;
        lastSafeArea = area;
        foreach (var panel in panelsWithSafeAreaReaction) panel.SetAnchors(area.X, area.Y, area.Z, area.W);
    }

    /// <summary>
    /// Lower left and upper right corner of the safe area, as fractions of the window. A notch stays where it is when the canvas is mirrored.
    /// </summary>
    private Vector4 GetSafeArea()
    {
        var (left, top, right, bottom) = World.Picture.Screen.Insets;
        if (canvas.IsMirrored) (left, right) = (right, left);
        var window = World.Interface.Pixels;
        return new(left / window.X, bottom / window.Y, 1 - right / window.X, 1 - top / window.Y);
    }
}

/// <summary>Marks a rectangle that fills the safe area instead of the whole window.</summary>
public sealed class SafeAreaPanel : Component
{
    /// <summary>Keeps the window's whole width.</summary>
    public bool IgnoreXChange { get; init; }

    /// <summary>Keeps the window's whole height.</summary>
    public bool IgnoreYChange { get; init; }

    public void SetAnchors(float minX, float minY, float maxX, float maxY)
    {
        var controlled = Object.Get<Rectangle>();
        controlled.AnchorMin = new(IgnoreXChange ? 0 : minX, IgnoreYChange ? 0 : minY);
        controlled.AnchorMax = new(IgnoreXChange ? 1 : maxX, IgnoreYChange ? 1 : maxY);
    }
}
