using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>
/// The root of an interface tree that covers the window. It is laid out on a reference screen 1080 high and at least 1920 wide: wide windows get more
/// room, not larger letters.
/// </summary>
public sealed class Canvas : Component
{
    private bool isDisturbed = true;
    private Rectangle? area;

    /// <summary>Sorting order: canvases with a higher one are drawn on top.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            if (IsRunning) World.Interface.Sort();
        }
    }

    /// <summary>
    /// Whether left and right are swapped now, for everything but words and most icons, because the language runs from right to left.
    /// </summary>
    public bool IsMirrored => World.Interface.ReadsRightToLeft;

    /// <summary>Incremented whenever the canvas looks different. As long as it stays, the last painting can be reused.</summary>
    public int PaintVersion { get; private set; }

    public Rectangle Area => area ??= Object.Get<Rectangle>();

    /// <summary>Screen pixels per reference pixel.</summary>
    public float Scale => World.Interface.Scale;

    public void Repaint() => PaintVersion++;

    /// <summary>Marks the layout as dirty; it is redone at the end of the frame.</summary>
    public void Disturb()
    {
        isDisturbed = true;
        PaintVersion++;
    }

    /// <summary>Lays everything out at once, for callers that need a size before the frame ends.</summary>
    public void Arrange()
    {
        isDisturbed = false;
        Area.Pivot = Vector2.Zero;
        Area.Settle(World.Interface.Size, Vector2.Zero, null);
        Arrange(Area);
        isDisturbed = false;
    }

    /// <summary>Paints all active elements from back to front.</summary>
    public void Paint(IPaper paper) => Paint(Area, paper);

    /// <summary>The topmost element under a point that receives pointer events.</summary>
    public Rectangle? HitTest(Vector2 point) => HitTest(Area, point);

    internal void ArrangeIfDisturbed()
    {
        if (isDisturbed) Arrange();
    }

    protected override void OnCreate()
    {
        if (Object.Parent != null) throw new InvalidOperationException($"Canvas {Object.Name} lies below {Object.Parent.Name}; it has to be a root object.");
    }

    protected override void OnEnable()
    {
        World.Interface.Add(this);
        Disturb();
    }

    protected override void OnDisable() => World.Interface.Remove(this);

    private static void Arrange(Rectangle parent)
    {
        var arranger = parent.Object.Find<IArranger>();
        arranger?.Arrange(parent);
        var children = parent.Object.Children;
        for (int i = 0; i < children.Count; i++)
        {
            var child = children[i];
            if (!child.IsActive || child.Find<Rectangle>() is not { } area) continue;
            if (arranger == null || area.IsLeftOut) area.PlaceBy(parent);
            Arrange(area);
        }
    }

    private static void Paint(Rectangle area, IPaper paper)
    {
        var thing = area.Object;
        var components = thing.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Visual { IsEnabled: true } visual) visual.Paint(paper, area.Extent);

        var children = thing.Children;
        if (children.Count == 0) return;
        var clip = thing.Find<ClipArea>();
        if (clip != null)
        {
            var (low, high) = Window(clip, area);
            paper.Enter(Matrix3x2.Identity);
            paper.Clip([low, new(high.X, low.Y), high, new(low.X, high.Y)]);
        }
        for (int i = 0; i < children.Count; i++)
        {
            var child = children[i];
            if (!child.IsActive || child.Find<Rectangle>() is not { } part) continue;
            float opacity = child.Find<Group>()?.Opacity ?? 1;
            if (opacity <= 0 || clip != null && IsOutside(part, area, clip)) continue;
            paper.Enter(PlaceOnPaper(part, area), opacity);
            Paint(part, paper);
            paper.Leave();
        }
        if (clip != null) paper.Leave();
    }

    /// <summary>The transform from a child's paper, whose origin is its upper left corner, to that of its parent.</summary>
    private static Matrix3x2 PlaceOnPaper(Rectangle child, Rectangle parent)
    {
        var transform = child.Transform;
        var pivotOfChild = new Vector2(child.Pivot.X, 1 - child.Pivot.Y) * child.Extent;
        var pivotOfParent = new Vector2(parent.Pivot.X, 1 - parent.Pivot.Y) * parent.Extent;
        var place = pivotOfParent + new Vector2(transform.LocalPosition.X, -transform.LocalPosition.Y);
        if (transform.LocalRotation.IsIdentity && transform.LocalScale == Vector3.One) return Matrix3x2.CreateTranslation(place - pivotOfChild);
        var right = Vector3.Transform(Vector3.UnitX, transform.LocalRotation);
        return Matrix3x2.CreateTranslation(-pivotOfChild)
            * Matrix3x2.CreateScale(transform.LocalScale.X, transform.LocalScale.Y)
            * Matrix3x2.CreateRotation(-MathF.Atan2(right.Y, right.X))
            * Matrix3x2.CreateTranslation(place);
    }

    /// <summary>Whether a child is fully clipped, which spares painting the hidden rows of a long list.</summary>
    private static bool IsOutside(Rectangle child, Rectangle parent, ClipArea clip)
    {
        if (!child.Transform.LocalRotation.IsIdentity || child.Object.Children.Count > 0 && child.Object.Find<IArranger>() != null) return false;
        var (low, high) = Window(clip, parent);
        var corner = PlaceOnPaper(child, parent).Translation;
        return corner.X > high.X || corner.Y > high.Y || corner.X + child.Width < low.X || corner.Y + child.Height < low.Y;
    }

    private static (Vector2 Low, Vector2 High) Window(ClipArea clip, Rectangle area)
        => (new(-clip.Beyond.Left, -clip.Beyond.Top), area.Extent + new Vector2(clip.Beyond.Right, clip.Beyond.Bottom));

    private static Rectangle? HitTest(Rectangle area, Vector2 point)
    {
        var thing = area.Object;
        if (thing.Find<Group>() is { CatchesPointer: false } or { Opacity: 0 }) return null;
        bool isInside = area.Contains(point);
        if (!isInside && thing.Find<ClipArea>() != null) return null;
        var children = thing.Children;
        for (int i = children.Count - 1; i >= 0; i--)
        {
            var child = children[i];
            if (child.IsActive && child.Find<Rectangle>() is { } part && HitTest(part, point) is { } hit) return hit;
        }
        if (!isInside || !area.CatchesPointer && thing.Find<IPointerTarget>() == null) return null;
        return thing.Find<IHitFilter>() is { } filter && !filter.IsHit(area, area.FromCanvas(point)) ? null : area;
    }
}
