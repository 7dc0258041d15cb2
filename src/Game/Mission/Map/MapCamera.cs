using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Map;

/// <summary>The visible part of the map: its centre, range and rotation. World positions are given as x and z.</summary>
public sealed class MapCamera
{
    public const float MinRangeWithZoom = 250;

    private const float PreviewSeconds = 1;

    /// <summary>Speeds at full input: metres of range, and ranges, in a second.</summary>
    private const float ZoomSpeed = 750, ScrollSpeed = 1.1f;

    /// <summary>Fraction of the widest range beyond which zooming out centres the location.</summary>
    private const float WholeViewFrom = 0.75f;

    /// <summary>Time constant of a glide in seconds.</summary>
    private const float GlideSeconds = 0.07f;

    /// <summary>
    /// Ranges that the menu's column covers at the left, and those at the other edges in which a marker would be cut off: above, where a flag rises over its
    /// place, as at the bar of keys below.
    /// </summary>
    private const float CoveredAtLeft = 0.9f, RightEdge = 0.2f, AboveAndBelow = 0.3f;

    /// <summary>Ranges at the right that the banner about a mark covers, and the flag beside its place.</summary>
    private const float CoveredByBanner = 1.25f;

    /// <summary>Ranges that the flag of a marker takes above its place.</summary>
    private const float FlagHeight = 0.2f;

    /// <summary>Ranges of sea that the opening view shows beyond the shore, when he stands there.</summary>
    private const float SeaInView = 0.15f;

    /// <summary>The view to which it glides, and the place of the crosshair there.</summary>
    private (Vector2 Centre, float Range, Vector2 Cross)? wanted;

    /// <summary>Offset of the crosshair from the middle of the view, in ranges.</summary>
    private Vector2 crossInView;
    private (Vector2 Least, Vector2 Most)? confines;
    private Vector2 target;
    private float canvasMapRange = MinRangeWithZoom, refVelZoom;
    private bool previewZoom, framesConfines;

    /// <summary>Metres from the middle of the location to each of its edges, which is also the widest range.</summary>
    public float HalfSide { get; set; } = LocationMap.BlankHalfSide;

    /// <summary>Metres from the middle to the farthest land in the east or west, and in the north or south.</summary>
    public Vector2 Shore { get; set; } = new(LocationMap.BlankHalfSide);

    /// <summary>Size of the location beside the city's. All ranges are that much smaller, so that a saloon fills the map as a quarter does.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Metres from the middle of the view to its upper edge.</summary>
    public float MapRange { get; private set; } = MinRangeWithZoom;

    /// <summary>0 at the canvas's own range, 1 in the widest view.</summary>
    public float ZoomShare => HalfSide > canvasMapRange ? (MapRange - canvasMapRange) / (HalfSide - canvasMapRange) : 0;

    /// <summary>Offset from the followed mark to the middle of the view.</summary>
    public Vector2 CurrentScroll { get; private set; }

    public Vector2 Centre => target + CurrentScroll;

    /// <summary>
    /// The place under the crosshair with which keys and gamepads choose. It begins where he is or has to go, wherever that lies in the view, and is led to the
    /// middle before the map scrolls.
    /// </summary>
    public Vector2 Cross => Centre + crossInView * MapRange;

    /// <summary>The place of the crosshair as soon as the view has glided there.</summary>
    public Vector2 Goal => wanted?.Cross ?? Cross;

    /// <summary>The followed mark: where the player is.</summary>
    public Vector2 Followed => target;

    /// <summary>The direction that points up, in degrees from north toward east.</summary>
    public float Yaw { get; private set; }

    /// <summary>Width of the view divided by its height.</summary>
    public float Aspect { get; set; } = 1;

    /// <summary>Scroll input from -1 to 1, toward east and north.</summary>
    public Vector2 ScrollInput { get; set; }

    /// <summary>Zoom input from -1 to 1; positive widens the view.</summary>
    public float ZoomInput { get; set; }

    /// <param name="range">As in the city.</param>
    public void Reset(float range)
    {
        canvasMapRange = MapRange = Math.Min(range * Scale, HalfSide);
        // A location that fits into the view is shown whole.
        (CurrentScroll, previewZoom, wanted, confines) = (MapRange == HalfSide ? -target : Vector2.Zero, false, null, null);
        CentreCross();
    }

    /// <summary>Frames these places beside the menu's column, and lets the view scroll only from one of them to the others, until it is reset.</summary>
    public void Confine(IReadOnlyCollection<Vector2> places)
    {
        confines = places.Count > 0 ? (places.Aggregate(Vector2.Min), places.Aggregate(Vector2.Max)) : null;
        framesConfines = confines != null;
    }

    public void Follow(Vector2 place, float yaw) => (target, Yaw) = (place, yaw);

    public void RunPreview() => (MapRange, previewZoom, refVelZoom) = (HalfSide, true, 0);

    /// <summary>Puts the crosshair into the middle of the view.</summary>
    public void CentreCross() => crossInView = Vector2.Zero;

    /// <summary>Glides to the view with which the map opens, or if a place is not in that, to the closest one with both that and the followed mark.</summary>
    /// <param name="isChosen">Puts the crosshair on that place, and not on the mark.</param>
    public void ShowWayTo(Vector2 place, bool isChosen = false)
    {
        var view = (Centre: OffTheSea(target, canvasMapRange), Range: canvasMapRange);
        if (RangeFor(place - view.Centre) > view.Range) view = Frame(Vector2.Min(target, place), Vector2.Max(target, place), canvasMapRange);
        Open((OffTheSea(view.Centre, view.Range), view.Range, isChosen ? place : target));
    }

    /// <summary>Glides to a view around a point, with the crosshair on it, that is wide enough for these places, and never narrower than the present one.</summary>
    public void Show(Vector2 point, IReadOnlyList<Vector2> places)
    {
        var centre = point;
        var turn = Matrix3x2.CreateRotation(float.DegreesToRadians(Yaw));
        float range = MapRange;
        foreach (var place in places) range = Math.Max(range, RangeFor(Vector2.Transform(place - centre, turn)));
        range = Math.Min(range, HalfSide);
        // Where even the widest view would cut a flag off, or leave it behind the column, it moves as far as that needs.
        foreach (var place in places)
        {
            var way = Vector2.Transform(place - centre, turn);
            centre += FromView(new(Beyond(way.X, FreeAside(way.X) * range), Beyond(way.Y, (1 - FlagHeight) * range)));
        }
        wanted = (centre, range, point);

        static float Beyond(float way, float free) => MathF.CopySign(MathF.Max(MathF.Abs(way) - free, 0), way);
    }

    /// <summary>Glides sideways until the banner about a place no longer covers it.</summary>
    public void Uncover(Vector2 place)
    {
        float covered = ToView(place).X - (Aspect - CoveredByBanner);
        if (covered > 0) wanted = (Centre + FromView(new(covered * MapRange, 0)), MapRange, Cross);
    }

    /// <summary>Glides back to the view with which the map opens.</summary>
    public void ShowHome() => Open((OffTheSea(target, canvasMapRange), canvasMapRange, target));

    public void Zoom(float delta)
    {
        // Only here the shape of the view is known.
        if (framesConfines) FrameConfines();
        if (wanted is { } goal) Glide(goal, delta);
        if (ZoomInput > 0) previewZoom = false;
        if (previewZoom) MapRange = Numbers.SmoothDamp(MapRange, MinRangeWithZoom * Scale, ref refVelZoom, PreviewSeconds, delta);
        else ZoomTo(MapRange + ZoomSpeed * Scale * ZoomInput * delta, Cross);
    }

    public void Scroll(float delta)
    {
        var step = ScrollInput * (MapRange * ScrollSpeed * delta);
        if (step == Vector2.Zero) return;
        wanted = null;
        // Toward the middle only the crosshair moves.
        var (way, toMiddle) = (step, -crossInView * MapRange);
        var own = new Vector2(Lead(way.X, toMiddle.X), Lead(way.Y, toMiddle.Y));
        crossInView += own / MapRange;
        ScrollBy(step - own);

        static float Lead(float way, float toMiddle) => way * toMiddle > 0 ? MathF.CopySign(MathF.Min(MathF.Abs(way), MathF.Abs(toMiddle)), way) : 0;
    }

    /// <summary>Scrolls within closer bounds or to a little beyond the shore: farther out there is only sea, unless he or a chosen mark is there.</summary>
    public void ScrollBy(Vector2 metres)
    {
        if (metres == Vector2.Zero) return;
        var land = Vector2.Min(Shore + new Vector2(SeaInView * MapRange), new(HalfSide));
        var (least, most) = confines ?? (Vector2.Min(-land, Vector2.Min(target, Centre)), Vector2.Max(land, Vector2.Max(target, Centre)));
        CurrentScroll = Vector2.Clamp(Centre + metres, least, most) - target;
        wanted = null;
    }

    /// <param name="pivot">Stays where it is in the view.</param>
    public void ZoomTo(float range, Vector2 pivot)
    {
        range = Math.Clamp(range, MinRangeWithZoom * Scale, HalfSide);
        if (range == MapRange) return;

        var cross = Cross;
        float from = Math.Max(MapRange, WholeViewFrom * HalfSide);
        if (range > from) ScrollBy(-Centre * ((range - from) / (HalfSide - from)));
        else ScrollBy((pivot - Centre) * (1 - range / MapRange));
        (MapRange, previewZoom, wanted, crossInView) = (range, false, null, (cross - Centre) / range);
    }

    /// <summary>Offset of a point from the middle of the view, to the right and up, in ranges.</summary>
    public Vector2 ToView(Vector2 place) => Vector2.Transform(place - Centre, Matrix3x2.CreateRotation(float.DegreesToRadians(Yaw))) / MapRange;

    public Vector2 ToViewport(Vector2 place) => ToView(place) / new Vector2(2 * Aspect, 2) + new Vector2(0.5f);

    public Vector2 FromViewport(Vector2 point) => Centre + FromView((point - new Vector2(0.5f)) * new Vector2(2 * Aspect, 2)) * MapRange;

    /// <summary>Direction in the world of one in the view.</summary>
    public Vector2 FromView(Vector2 direction) => Vector2.Transform(direction, Matrix3x2.CreateRotation(-float.DegreesToRadians(Yaw)));

    /// <summary>
    /// The nearest centre whose view, beside the column, ends soon after the shore: who stands there does not open half a screen of sea. Toward a mark that is
    /// out at sea it reaches as much farther.
    /// </summary>
    private Vector2 OffTheSea(Vector2 centre, float range)
    {
        var land = Vector2.Min(Shore + new Vector2(SeaInView * range), new(HalfSide));
        float most = Math.Max(land.Y - range, 0), west = (Aspect - CoveredAtLeft) * range - land.X, east = land.X - Aspect * range;
        // Where there is room for all of the land, that is in the middle.
        if (west > east) west = east = (west + east) / 2;
        var beyond = target - Vector2.Clamp(target, -Shore, Shore);
        return Vector2.Clamp(centre, new Vector2(west, -most) + Vector2.Min(beyond, Vector2.Zero), new Vector2(east, most) + Vector2.Max(beyond, Vector2.Zero));
    }

    /// <summary>The narrowest range in which a point is in view, by its offset from the middle.</summary>
    private float RangeFor(Vector2 way)
        => Math.Max(MathF.Abs(way.Y) / (1 - AboveAndBelow), MathF.Abs(way.X) / FreeAside(way.X));

    /// <summary>Ranges from the middle to the left or the right within which a marker is in full view.</summary>
    private float FreeAside(float way) => Math.Max(Aspect - (way < 0 ? CoveredAtLeft : RightEdge), RightEdge);

    private void FrameConfines()
    {
        framesConfines = false;
        if (confines is not var (least, most)) return;
        var (centre, range) = Frame(least, most, Math.Min(MinRangeWithZoom * Scale, HalfSide));
        wanted = (centre, range, centre);
    }

    /// <summary>The closest view of an area, in the middle of what the menu's column leaves free.</summary>
    private (Vector2 Centre, float Range) Frame(Vector2 least, Vector2 most, float leastRange)
    {
        var half = (most - least) / 2;
        float range = Math.Max(half.Y / (1 - AboveAndBelow), half.X / Math.Max(Aspect - (CoveredAtLeft + RightEdge) / 2, RightEdge));
        range = Math.Clamp(range, leastRange, HalfSide);
        return (least + half - new Vector2((CoveredAtLeft - RightEdge) / 2 * range, 0), range);
    }

    /// <summary>Glides to the view with which the map opens. The crosshair is there from the first picture on.</summary>
    private void Open((Vector2 Centre, float Range, Vector2 Cross) view)
    {
        wanted = view;
        crossInView = (view.Cross - Centre) / MapRange;
    }

    private void Glide((Vector2 Centre, float Range, Vector2 Cross) goal, float delta)
    {
        float share = Numbers.Approach(GlideSeconds, delta);
        var (centre, range, cross) = (goal.Centre, goal.Range, Vector2.Lerp(Cross, goal.Cross, share));
        bool isThere = MathF.Abs(range - MapRange) < 1 && Vector2.Distance(centre, Centre) < 1;
        (CurrentScroll, MapRange) = isThere ? (centre - target, range) : (Vector2.Lerp(Centre, centre, share) - target, float.Lerp(MapRange, range, share));
        crossInView = ((isThere ? goal.Cross : cross) - Centre) / MapRange;
        if (isThere) wanted = null;
    }
}
