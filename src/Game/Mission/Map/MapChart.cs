using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Map.Drawing;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Map;

/// <summary>All markers and areas on the map, and their layout in each frame.</summary>
public sealed class MapChart
{
    public const int HighestOrder = 5;

    private const float IconLifeTime = 0.5f, CirclesLifeTime = 0.2f, FlatArrowBorder = 2;
    private const float SizeFactor = 0.8f, AdditionalSizeFactorForHighlightedIcon = 0.8f, ZoomThreshold = 0.5f;

    /// <summary>Distance below which markers are moved apart, and by how much, in ranges.</summary>
    private const float DistanceRateBetweenMapMarks = 0.06f, ZoomMultiplier = 0.02f;

    /// <summary>Ranges around a station within which its name stands.</summary>
    private const float StationReach = 0.45f;

    private static readonly Curve MapIconSizeByZoom = Curve.Lines((0, 1), (0.92f, 0.66f), (0.93f, 0.49f));
    private static readonly Curve HighlightedIconScale = new(new CurveKey(0, 1), new CurveKey(1, 1.06f), new CurveKey(2, 1));

    private readonly Dictionary<int, MapMark> marksById = [];

    public MapCamera Camera { get; } = new();

    /// <summary>Painted map of the location; null where it has none.</summary>
    public LocationMap? Picture { get; internal set; }

    /// <summary>Marks in the order of their creation.</summary>
    public List<MapMark> Marks { get; } = [];

    /// <summary>The markers whose names stand beside them, with the middle and half the size of each name as shares of the view.</summary>
    public Dictionary<MapMark, (Vector2 Middle, Vector2 Reach)> NameRooms { get; } = [];

    public List<MapArea> Areas { get; } = [];

    public Dictionary<GpsLineType, IReadOnlyList<Vector3>> Routes { get; } = [];

    internal HashSet<MapIconType> HiddenTypes { get; } = [];

    internal HashSet<MapIconType> ClickableTypes { get; } = [];

    internal int HighlightedId { get; set; } = MapMark.StaticId;

    /// <summary>The mark where the story goes on, which stands out whatever else is chosen.</summary>
    internal int StoryId { get; set; } = MapMark.StaticId;

    internal int UniqueId { get; set; } = MapMark.StaticId;

    public MapMark? Find(int id) => marksById.GetValueOrDefault(id);

    /// <summary>
    /// The nearest visible marker whose icon or name covers a point, or that is within reach of it. The player's own one gives way to any other: it mostly
    /// stands right at the place to which it leads him.
    /// </summary>
    public MapMark? MarkAt(Vector2 place, bool onlyClickable, float reach = 0)
    {
        MapMark? nearest = null;
        float least = float.MaxValue;
        foreach (var mark in Marks)
        {
            if (!mark.IsActive || HiddenTypes.Contains(mark.Type) || onlyClickable && !ClickableTypes.Contains(mark.Type)) continue;
            float distance = IsOnFlag(mark, place) || IsOnName(mark, place) ? 0 : Vector2.Distance(mark.Place, place);
            if (distance > Math.Max(mark.Size * 0.75f, reach)) continue;
            float rank = mark.Type == MapIconType.UserMark ? float.MaxValue : distance;
            if (nearest == null || rank < least) (nearest, least) = (mark, rank);
        }
        return nearest;
    }

    /// <summary>The nearest station to a point on its marker or its name.</summary>
    public MapMark? StationBeside(Vector2 place)
        => Marks.Where(mark => mark is { IsActive: true, SpritePack.InfoType: MapInfoType.MetroStation }).MinBy(mark => Vector2.Distance(mark.Place, place))
            is { } nearest && Vector2.Distance(nearest.Place, place) <= StationReach * Camera.MapRange ? nearest : null;

    /// <summary>The nearest icon in the quarter of the view around a direction, a unit vector. In the metro only stations count.</summary>
    public MapMark? NextMark(Vector2 from, Vector2 direction)
    {
        const float leastCosine = 0.707f;
        bool isInMetro = ClickableTypes.Contains(MapIconType.MetroStation);
        MapMark? next = null;
        float least = float.MaxValue;
        foreach (var mark in Marks)
        {
            bool isIcon = mark.SpritePack.Shape != MapSpriteShape.Dot && mark.CurrentState != SpriteState.ZoomedIcon;
            if (!mark.IsActive || !isIcon || isInMetro && mark.Type != MapIconType.MetroStation) continue;
            var way = mark.Place - from;
            float distance = way.Length();
            if (Vector2.Dot(way, direction) >= leastCosine * distance && distance < least && distance > mark.Size / 2) (next, least) = (mark, distance);
        }
        return next;
    }

    internal void Add(MapMark mark)
    {
        Marks.Add(mark);
        if (mark.ID != MapMark.StaticId) marksById.Add(mark.ID, mark);
    }

    internal bool Remove(int id) => marksById.Remove(id, out var mark) && Marks.Remove(mark);

    internal void Clear()
    {
        Marks.Clear();
        marksById.Clear();
        Areas.Clear();
        Routes.Clear();
    }

    internal void Expire(double now)
    {
        for (int i = Marks.Count - 1; i >= 0; i--)
            if (Marks[i] is { ID: not MapMark.StaticId, Type: not MapIconType.UserMark } mark && now - mark.LastUpdateTime > IconLifeTime)
                Remove(mark.ID);
        for (int i = Areas.Count - 1; i >= 0; i--)
        {
            var area = Areas[i];
            if ((area.IsRound || area.ID != MapMark.StaticId) && now - area.LastUpdateTime > (area.IsRound ? CirclesLifeTime : IconLifeTime))
                Areas.RemoveAt(i);
        }
    }

    internal void LayOut(MapCanvas canvas, double unscaledNow)
    {
        float k = MapIconSizeByZoom[Camera.ZoomShare], range = Camera.MapRange;
        foreach (var mark in Marks)
        {
            mark.IsActive = !HiddenTypes.Contains(mark.Type) && (canvas.CanZoom || !mark.IsSetAside);
            if (!mark.IsActive) continue;

            var pack = mark.SpritePack;
            var way = mark.Position.To2D() - Camera.Centre;
            mark.CurrentState = StateOf(mark, isBeyond: canvas.DrawArrowsWhenOffscreen && way.Length() > range, isZoomed: k < ZoomThreshold);
            mark.Place = mark.CurrentState == SpriteState.Arrow ? Camera.Centre + way.Unit() * (range - FlatArrowBorder * Camera.Scale) : mark.Position.To2D();
            mark.IsAvailable = mark.CurrentState == SpriteState.Icon && mark.Type != MapIconType.UserMark && ClickableTypes.Contains(mark.Type);
            bool cycles = pack.ExtraColorChangeDelay > 0 && pack.ExtraColors.Length > 0;
            mark.Colour = Palette.Of(cycles ? pack.ExtraColors[(long)(unscaledNow / pack.ExtraColorChangeDelay) % pack.ExtraColors.Length] : pack.Dye);

            // What has no dot keeps a size that can be read.
            float scale = pack.HasZoomedIcon ? k : Math.Max(k, 0.7f), size = 1 + pack.AdditionalSizeFactor;
            if (mark.CurrentState == SpriteState.HighlightedIcon) size += AdditionalSizeFactorForHighlightedIcon;
            // The chosen one pulses, and as long as none is, that of the story.
            if (mark.CurrentState == SpriteState.HighlightedIcon && (HighlightedId == MapMark.StaticId || mark.ID == HighlightedId))
                size *= HighlightedIconScale[(float)(unscaledNow % HighlightedIconScale.EndTime)];
            mark.Size = size * scale * SizeFactor * range / canvas.RangeToMarkSizeDivider;
        }
        if (canvas.CanZoom) Separate(range);
    }

    /// <summary>Whether a point lies on the cloth or the pole of a flag, which stands beside its place.</summary>
    private bool IsOnFlag(MapMark mark, Vector2 place)
    {
        if (mark.CurrentState != SpriteState.HighlightedIcon) return false;
        var (from, to) = MapIcon.RoomOf(mark);
        var point = (Camera.ToView(place) - Camera.ToView(mark.Place)) * new Vector2(1, -1) * Camera.MapRange / mark.Size;
        return point == Vector2.Clamp(point, from, to);
    }

    private bool IsOnName(MapMark mark, Vector2 place)
    {
        if (!NameRooms.TryGetValue(mark, out var room)) return false;
        var off = Camera.ToViewport(place) - room.Middle;
        return off == Vector2.Clamp(off, -room.Reach, room.Reach);
    }

    private static bool GivesWay(MapMark mark)
        => mark is { IsActive: true, ID: not MapMark.StaticId, Type: not (MapIconType.UserMark or MapIconType.PlayerIcon) };

    private SpriteState StateOf(MapMark mark, bool isBeyond, bool isZoomed)
    {
        bool hasId = mark.ID != MapMark.StaticId;
        if (isBeyond && !isZoomed && mark.SpritePack.ArrowWhenOffscreen) return SpriteState.Arrow;
        if (hasId && (mark.ID == HighlightedId || mark.ID == StoryId)) return SpriteState.HighlightedIcon;
        if (hasId && mark.ID == UniqueId) return SpriteState.Unique;
        return isZoomed && mark.SpritePack.HasZoomedIcon ? SpriteState.ZoomedIcon : SpriteState.Icon;
    }

    private void Separate(float range)
    {
        for (int i = Marks.Count - 1; i > 0; i--)
        {
            if (!GivesWay(Marks[i])) continue;
            for (int j = i - 1; j >= 0; j--)
            {
                var apart = Marks[i].Place - Marks[j].Place;
                if (!GivesWay(Marks[j]) || apart.Length() >= DistanceRateBetweenMapMarks * range) continue;

                var step = (apart == Vector2.Zero ? Vector2.UnitX : apart.Unit()) * (ZoomMultiplier * range);
                (Marks[i].Place, Marks[j].Place) = (Marks[i].Place + step, Marks[j].Place - step);
                break;
            }
        }
    }
}
