using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>
/// An object's rectangle in the interface, laid out relative to its parent. Lengths are in reference pixels; as everywhere in the world, x goes right
/// and y goes up, so the anchor 0, 0 is the parent's lower left corner.
/// </summary>
public sealed class Rectangle : Component, IPlacedByParent
{
    private Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f);
    private Vector2 position, size = new(100);
    private bool fitsWidth, fitsHeight;

    /// <summary>The part of the parent that the rectangle's edges are anchored to, as fractions of its size.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Change(ref anchorMin, value); }

    public Vector2 AnchorMax { get => anchorMax; set => Change(ref anchorMax, value); }

    /// <summary>The point of the rectangle that is positioned, and about which it turns and scales, as a fraction of its size.</summary>
    public Vector2 Pivot { get => pivot; set => Change(ref pivot, value); }

    /// <summary>Offset of the pivot from the same point of the anchored part.</summary>
    public Vector2 Position { get => position; set => Change(ref position, value); }

    /// <summary>Size relative to the anchored part; where both anchors are the same, the size itself.</summary>
    public Vector2 Size { get => size; set => Change(ref size, value); }

    /// <summary>Offset for animations, which leaves the layout as it is.</summary>
    public Vector2 Shift { get; set => Change(ref field, value); }

    /// <summary>Takes the width or height that the content prefers.</summary>
    public bool FitsWidth { get => fitsWidth; set => Change(ref fitsWidth, value); }

    public bool FitsHeight { get => fitsHeight; set => Change(ref fitsHeight, value); }

    /// <summary>Weight with which the rectangle gets a share of a stack's free room.</summary>
    public float Grow { get; set => Change(ref field, value); }

    /// <summary>Excludes the rectangle from the layout of its stack or grid.</summary>
    public bool IsLeftOut { get; set => Change(ref field, value); }

    /// <summary>Blocks pointer events from reaching what lies below, even without a handler.</summary>
    public bool CatchesPointer { get; set; }

    /// <summary>The size computed by the last layout.</summary>
    public Vector2 Extent { get; private set; }

    public float Width => Extent.X;
    public float Height => Extent.Y;

    public Rectangle? Parent => Object.Parent?.Find<Rectangle>();

    /// <summary>The canvas above the object, if any.</summary>
    public Canvas? Canvas => Object.FindUpwards<Canvas>();

    /// <summary>The centre in canvas space.</summary>
    public Vector2 Middle => ToCanvas(Extent * 0.5f);

    /// <summary>Anchors the rectangle to a corner, an edge or the middle of the parent. Distances lead inward.</summary>
    public Rectangle Place(Spot spot, float x, float y, float width, float height)
    {
        var at = new Vector2((int)spot % 3 * 0.5f, 1 - (int)spot / 3 * 0.5f);
        anchorMin = anchorMax = pivot = at;
        position = new(at.X == 1 ? -x : x, at.Y == 0 ? y : -y);
        size = new(width, height);
        Changed();
        return this;
    }

    /// <summary>Follows the parent's size and keeps a distance from each edge.</summary>
    public Rectangle Fill(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        pivot = new(0.5f);
        position = new((left - right) / 2, (bottom - top) / 2);
        size = new(-left - right, -top - bottom);
        Changed();
        return this;
    }

    /// <summary>Stretches the rectangle over the parent's width, at a distance from its upper edge.</summary>
    public Rectangle FillAcross(float top, float height, float left = 0, float right = 0)
    {
        anchorMin = new(0, 1);
        anchorMax = Vector2.One;
        pivot = new(0.5f, 1);
        position = new((left - right) / 2, -top);
        size = new(-left - right, height);
        Changed();
        return this;
    }

    public Rectangle Fit(bool width = true, bool height = true)
    {
        (fitsWidth, fitsHeight) = (width, height);
        Changed();
        return this;
    }

    /// <summary>Draws the thing above all its siblings.</summary>
    public void ToFront() => Object.SiblingIndex = int.MaxValue;

    /// <summary>Transforms a point from local space, whose origin is the lower left corner, to canvas space.</summary>
    public Vector2 ToCanvas(Vector2 point)
    {
        var placed = Transform.ToWorld(new(point - Extent * pivot, 0));
        return new(placed.X, placed.Y);
    }

    public Vector2 FromCanvas(Vector2 point)
    {
        var local = Transform.ToLocal(new(point, Transform.Position.Z));
        return new Vector2(local.X, local.Y) + Extent * pivot;
    }

    public bool Contains(Vector2 canvasPoint)
    {
        var point = FromCanvas(canvasPoint);
        return point.X >= 0 && point.Y >= 0 && point.X < Extent.X && point.Y < Extent.Y;
    }

    /// <summary>Marks the canvas as changed: its layout and picture are made again at the end of this frame.</summary>
    public void Changed()
    {
        if (IsAlive) Canvas?.Disturb();
    }

    void IPlacedByParent.ParentOrOrderChanged() => Changed();

    /// <summary>The size that the thing takes where a layout lets it choose.</summary>
    /// <param name="width">How wide it is, or may be at most.</param>
    internal Vector2 Wanted(float width)
    {
        if (!fitsWidth && !fitsHeight || Object.Find<IContent>() is not { } content) return size;
        var wanted = content.Measure(width);
        return new(fitsWidth ? wanted.X : size.X, fitsHeight ? wanted.Y : size.Y);
    }

    internal void PlaceBy(Rectangle parent)
    {
        var from = anchorMin * parent.Extent;
        var part = (anchorMax - anchorMin) * parent.Extent;
        var extent = part + size;
        if (fitsWidth || fitsHeight)
        {
            var wanted = Wanted(fitsWidth ? parent.Width : extent.X);
            extent = new(fitsWidth ? wanted.X : extent.X, fitsHeight ? wanted.Y : extent.Y);
        }
        Settle(extent, from + part * pivot + position, parent);
    }

    /// <summary>Puts the pivot to a point of the parent, counted from its lower left corner.</summary>
    internal void Settle(Vector2 extent, Vector2 at, Rectangle? parent)
    {
        Extent = extent;
        if (parent != null) at -= parent.Extent * parent.pivot;
        var place = new Vector3(at + Shift, Transform.LocalPosition.Z);
        if (Transform.LocalPosition != place) Transform.LocalPosition = place;
    }

    protected override void OnEnable() => Changed();

    protected override void OnDisable() => Object.FindUpwards<Canvas>()?.Disturb();

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }
}
