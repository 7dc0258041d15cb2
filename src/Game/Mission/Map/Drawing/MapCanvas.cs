/*
 * Paints the shared chart of the map manager: ground, areas, rims, routes and marks, in that
 * order. Enabling a canvas registers it with the manager, and disabling it signs it off. After
 * each update ChartChanged condenses what is visible into a hash, which decides whether Paint runs
 * again. Paint calls PaintMap, which subclasses can override to combine PaintGround and PaintMarks
 * differently. PointOf turns world places into canvas points, with half the canvas height standing
 * for the camera's range.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Map.Drawing;

/// <summary>A view of the map. It is updated while it is visible, so a dialog over it does not reset it.</summary>
public class MapCanvas : Visual, IBean
{
    /// <summary>
    /// Unit is the width at which circles and squares are cut before a matrix scales them to their
    /// real size.
    /// </summary>
    private const float GridMetres = 50, AreaOpacity = 0.3f, Unit = 100;
    private const int CircleCorners = 32;

    [Inject] protected IMapManager MapManager = null!;

    private int paintedHash;

    /// <summary>Distance in metres from its middle to its upper edge, before any zoom.</summary>
    public required float MapRange { get; init; }

    /// <summary>A mark is 0.8 ranges wide, divided by this.</summary>
    public float RangeToMarkSizeDivider { get; init; } = 4;

    public bool RotateMap { get; init; }

    public bool DrawArrowsWhenOffscreen { get; init; }

    public bool CanScroll { get; init; }

    public bool CanZoom { get; init; }

    /// <summary>Whether it uses the dark palette.</summary>
    public bool IsQuiet { get; init; }

    /// <summary>
    /// Falls back to 1 while there is no area or its height is 0, which avoids a division by zero.
    /// </summary>
    public float Aspect => Sewing.AreaOf(this) is { Height: > 0 } area ? area.Width / area.Height : 1;

    protected MapChart Chart => MapManager.Chart;

    /// <summary>Called after each update of the map. Repaints unless nothing has changed.</summary>
    public void ChartChanged()
    {
        var hash = new HashCode();
        // Centre and yaw count in steps of an eighth, so tiny drifts cause no repaint: 10.30 and
        // 10.36 both become 82, while 10.40 becomes 83.
        hash.Add((Coarse(Chart.Camera.Centre), (int)(Chart.Camera.Yaw * 8), Chart.Camera.MapRange));
        foreach (var mark in Chart.Marks)
            hash.Add((mark.IsActive, mark.Type, Coarse(mark.Place), mark.Size, mark.Colour, mark.CurrentState, mark.Stars, mark.IsLocked));
        // Rotation counts in whole degrees, and only for sprites that turn; the heading of the
        // others would cause repaints that show nothing new.
        foreach (var mark in Chart.Marks)
            if (mark.SpritePack.CanRotate) hash.Add((int)mark.Rotation.ToEuler().Y);
        // The time is blanked because owners set their areas again and again, which would
        // otherwise change the hash without any visible difference.
        foreach (var area in Chart.Areas) hash.Add(area with { LastUpdateTime = 0 });
        // A route enters by its length and the sum of its two ends, not point by point. An empty
        // one has no ends to index.
        foreach (var route in Chart.Routes.Values) hash.Add((route.Count, route.Count > 0 ? route[0] + route[^1] : default));
        Set(ref paintedHash, hash.ToHashCode());
        // Missing tiles are requested and picked up only while painting, so painting has to go on
        // until they are there, even when the hash stays the same.
        if (Chart.Picture?.TilesOf(IsQuiet).IsIncomplete == true) Repaint();

        static (int, int) Coarse(Vector2 place) => ((int)(place.X * 8), (int)(place.Y * 8));
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        paper.EnterUnmirrored(size.X);
        PaintMap(paper, size);
        paper.Leave();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MapManager.MapCanvasLostFocus(this);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        MapManager.MapCanvasInFocus(this);
    }

    /// <summary>
    /// Leaves out marks in the arrow state. An override that wants them has to call PaintMarks a
    /// second time with atRim set.
    /// </summary>
    protected virtual void PaintMap(IPaper paper, Vector2 size)
    {
        PaintGround(paper, size);
        PaintMarks(paper, size, atRim: false);
    }

    /// <summary>Where a place of the world lies on the canvas.</summary>
    protected Vector2 PointOf(Vector2 place, Vector2 size) => size / 2 + Chart.Camera.ToView(place) * new Vector2(size.Y / 2, -size.Y / 2);

    /// <summary>The picture, and the areas and routes on it.</summary>
    protected void PaintGround(IPaper paper, Vector2 size)
    {
        var camera = Chart.Camera;
        // Canvas units to a metre: a height of 600 and a range of 150 give 2.
        float scale = size.Y / 2 / camera.MapRange;
        // A turning map needs half the diagonal in both directions, or its corners would run
        // empty. At 800 by 600 and scale 2 that is 250 metres each way, instead of 200 by 150.
        var reach = RotateMap ? new Vector2(size.Length() / 2 / scale) : size / 2 / scale;
        paper.Plate(new(-8), size + new Vector2(16), Chart.Picture?.BackgroundOf(IsQuiet) ?? (IsQuiet ? Palette.Ink : Palette.ClothFolded), cut: 1);
        paper.Enter(Matrix3x2.CreateRotation(-float.DegreesToRadians(camera.Yaw)) * Matrix3x2.CreateTranslation(size / 2));
        if (Chart.Picture is { } picture) picture.TilesOf(IsQuiet).Paint(paper, camera.Centre, reach, scale);
        else PaintGrid(paper, camera.Centre, reach, scale);
        paper.Leave();

        // Lower orders come first, so that higher ones lie over them. Rims wait until all areas
        // are done, and so are not covered by them.
        for (var order = RenderOrder.Bottom; order <= RenderOrder.Player; order++) PaintAreas(paper, size, order, scale);
        foreach (var area in Chart.Areas)
            if (area.HasRim) PaintRim(paper, area, size, scale);
        foreach (var (type, route) in Chart.Routes)
        {
            // The dark line is drawn first and wider, so that an edge of 3 remains on both sides
            // of the coloured one, or 2 on a quiet map.
            PaintRoute(paper, size, route, Palette.Ink, IsQuiet ? 9 : 14);
            PaintRoute(paper, size, route, type == GpsLineType.PlayerMark ? Palette.Teal : Palette.Amber, IsQuiet ? 5 : 8);
        }
    }

    /// <param name="atRim">The arrows, or all the others.</param>
    protected void PaintMarks(IPaper paper, Vector2 size, bool atRim)
    {
        float scale = size.Y / 2 / Chart.Camera.MapRange;
        // One pass for each order layers the marks without sorting the list. A highlighted mark
        // moves to the last pass.
        for (int order = 0; order <= MapChart.HighestOrder; order++)
            foreach (var mark in Chart.Marks)
            {
                int own = mark.CurrentState == SpriteState.HighlightedIcon ? MapChart.HighestOrder : mark.SpritePack.OrderValue;
                if (!mark.IsActive || own != order || atRim != (mark.CurrentState == SpriteState.Arrow)) continue;

                var at = PointOf(mark.Place, size);
                // Distance beyond the edges, negative inside. On a canvas 800 wide, a mark at x =
                // 830 is 30 outside; with a size of 20 at scale 2 it is still painted, since 30 is
                // less than 80.
                var outside = Vector2.Abs(at - size / 2) - size / 2;
                if (Math.Max(outside.X, outside.Y) < 2 * mark.Size * scale)
                    MapIcon.Paint(paper, mark, at, mark.Size * scale, Chart.Camera.Yaw, at - size / 2);
            }
    }

    private void PaintGrid(IPaper paper, Vector2 centre, Vector2 reach, float scale)
    {
        var colour = IsQuiet ? Palette.InkRaised : Palette.Cloth;
        // Starts at the first multiple of 50 in view, so the lines stay fixed to the world as the
        // view moves. With centre 130 and reach 100 they lie at -80, -30, 20 and 70, which are the
        // places 50 to 200.
        for (float x = MathF.Ceiling((centre.X - reach.X) / GridMetres) * GridMetres - centre.X; x < reach.X; x += GridMetres)
            paper.Line(new Vector2(x, -reach.Y) * scale, new Vector2(x, reach.Y) * scale, colour, 3);
        for (float y = MathF.Ceiling((centre.Y - reach.Y) / GridMetres) * GridMetres - centre.Y; y < reach.Y; y += GridMetres)
            paper.Line(new Vector2(-reach.X, -y) * scale, new Vector2(reach.X, -y) * scale, colour, 3);
    }

    /// <summary>Draws circles and squares. Those of one order fade as one layer, so that overlaps are no darker.</summary>
    private void PaintAreas(IPaper paper, Vector2 size, RenderOrder order, float scale)
    {
        // Filled only when the first area of this order turns up, together with the layer; an
        // order without areas opens none.
        Span<Vector2> circle = stackalloc Vector2[CircleCorners];
        bool hasLayer = false;
        foreach (var area in Chart.Areas)
        {
            if (area.Order != order) continue;
            if (!hasLayer)
            {
                hasLayer = true;
                paper.Enter(Matrix3x2.Identity, AreaOpacity);
                CutCircle(circle);
            }

            // Opaque, since the layer alone sets the transparency; the opacity of the tint is
            // ignored.
            var colour = area.ColorTint with { Opacity = byte.MaxValue };
            if (area.Corners is { } corners)
            {
                PaintOutline(paper, corners, size, scale, colour);
                continue;
            }

            // One shape at many sizes: the painter keeps shapes that it has cut.
            paper.Enter(Matrix3x2.CreateScale(area.Size * (scale / Unit))
                * Matrix3x2.CreateRotation(float.DegreesToRadians(area.Yaw - Chart.Camera.Yaw))
                * Matrix3x2.CreateTranslation(PointOf(area.Position.To2D(), size)));
            // Both shapes are 100 wide around the origin. A size of 40 at scale 2 gives the factor
            // 0.8, hence 80 on the canvas.
            if (area.IsRound) paper.Fill(circle, colour);
            else paper.Plate(new(-Unit / 2), new(Unit), colour, cut: 1);
            paper.Leave();
        }
        if (hasLayer) paper.Leave();
    }

    /// <summary>Draws a light line with a blue one on either side, which shows on the dark map and on the light one.</summary>
    private void PaintRim(IPaper paper, in MapArea area, Vector2 size, float scale)
    {
        Span<Vector2> circle = stackalloc Vector2[CircleCorners];
        CutCircle(circle);
        float growth = area.Size.X * scale / Unit;
        paper.Enter(Matrix3x2.CreateScale(growth) * Matrix3x2.CreateTranslation(PointOf(area.Position.To2D(), size)));
        // The matrix scales line widths too, so they are divided by the growth to stay constant.
        // The second line covers the middle of the first, leaving 6 of blue on each side, or 4 on
        // a quiet map.
        paper.Outline(circle, Palette.Blue, (IsQuiet ? 12 : 18) / growth);
        paper.Outline(circle, Palette.Cloth, (IsQuiet ? 4 : 6) / growth);
        paper.Leave();
    }

    /// <summary>
    /// Spreads the corners evenly on a radius of 50, starting at (50, 0); of 32, number 8 is (0,
    /// 50).
    /// </summary>
    private static void CutCircle(Span<Vector2> corners)
    {
        for (int i = 0; i < corners.Length; i++)
            corners[i] = new Vector2(float.CosPi(2f * i / corners.Length), float.SinPi(2f * i / corners.Length)) * (Unit / 2);
    }

    private void PaintOutline(IPaper paper, Vector2[] corners, Vector2 size, float scale, Colour colour)
    {
        Span<Vector2> shape = stackalloc Vector2[corners.Length];
        // Relative to the first corner, the shape stays the same while the view moves, and only
        // the matrix changes. Y is flipped because north is up. At least one corner is required.
        for (int i = 0; i < shape.Length; i++) shape[i] = (corners[i] - corners[0]) * new Vector2(1, -1);
        paper.Enter(Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(float.DegreesToRadians(-Chart.Camera.Yaw))
            * Matrix3x2.CreateTranslation(PointOf(corners[0], size)));
        paper.Fill(shape, colour);
        paper.Leave();
    }

    private void PaintRoute(IPaper paper, Vector2 size, IReadOnlyList<Vector3> route, Colour colour, float width)
    {
        // Joins neighbouring points and ignores their height; fewer than two draw nothing.
        for (int i = 1; i < route.Count; i++) paper.Line(PointOf(route[i - 1].To2D(), size), PointOf(route[i].To2D(), size), colour, width);
    }
}
