using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Map.Drawing;

namespace Halyard.Game.Mission.Map.Screen;

/// <summary>The map that fills the map screen, with the names of quarters. Keys and gamepads select with a crosshair.</summary>
public sealed class MapSheet : MapCanvas
{
    /// <summary>Range from which on the names of quarters are shown; nearer, they would stand on single houses.</summary>
    private const float NamesFromRange = 420;

    /// <summary>Offsets by which a name may move to avoid markers, nearest first. Further off it would name another quarter.</summary>
    private readonly Vector2[] shifts = ListShifts();

    /// <summary>Radius of the hero's disc, and length of a stroke of the crosshair with its rim.</summary>
    private const float HeroRim = 36, CrossArm = 36;

    /// <summary>Half the height of the plate below the name of a mark.</summary>
    private const float HalfPlate = 18;

    private readonly List<(Vector2 Middle, float Width)> written = [];
    private readonly HashSet<string> told = [];
    private MapMark? pointedAt;
    private float framed;
    private bool showsCross, isCrossAtRest, framesHero;

    /// <summary>Middle and half the size of what lies over the map.</summary>
    private (Vector2 Middle, Vector2 Reach)[] covered = [];

    public required MapPad Pad { get; init; }

    /// <summary>What lies over the map. Names keep clear of it.</summary>
    public Rectangle[] Covers
    {
        get;
        set => (field, covered) = (value, new (Vector2, Vector2)[value.Length]);
    } = [];

    /// <summary>The group of marks whose names stand beside them, instead of those of the quarters. It tells what their icons mean.</summary>
    public IconSortButtonType? Named { get; set => Set(ref field, value); }

    private bool NamesStations => Named == IconSortButtonType.MetroStations;

    protected override void PaintMap(IPaper paper, Vector2 size)
    {
        PaintGround(paper, size);
        Chart.NameRooms.Clear();
        if (Named != null) PaintNames(paper, size);
        else if (Chart.Picture is { } picture && Chart.Camera.MapRange >= NamesFromRange)
        {
            var style = Letters.Lead with { Size = Chart.Camera.ZoomShare > 0.4f ? Letters.Note.Size : Letters.Lead.Size };
            written.Clear();
            foreach (var (name, place) in picture.Names)
            {
                float width = World.Interface.Letters.Width(name, style);
                var wanted = PointOf(place, size);
                written.Add((FreeSpot(wanted, width, size) ?? wanted, width));
                paper.Text(name, style, written[^1].Middle, Palette.InkRaised, TextAlign.Centre);
            }
        }
        PaintMarks(paper, size, atRim: false);
        if (Chart.Marks.Find(mark => mark is { IsActive: true, Type: MapIconType.PlayerIcon }) is { } hero) PaintHero(paper, hero, PointOf(hero.Place, size));
        float spread = SpreadOfCross(size);
        if (showsCross) Crosshair.PaintOnMap(paper, PointOf(Chart.Camera.Cross, size), spread);
        if (pointedAt != null && !NamesStations && !Chart.NameRooms.ContainsKey(pointedAt))
            PaintName(paper, pointedAt.Name, PointOf(pointedAt.Place, size) + new Vector2(0, showsCross ? Math.Max(84, spread + CrossArm + 26) : 52));
    }

    protected override void OnLateFrame()
    {
        Set(ref showsCross, Pad.UsesCross && Pad.IsFocused);
        var place = Chart.Camera.FromViewport(Pad.Cursor);
        var mark = Pad.IsFocused ? Chart.MarkAt(place, onlyClickable: false) : null;
        var named = NamesStations && showsCross ? Chart.StationBeside(place) : mark;
        Set(ref pointedAt, named is { Name.Length: > 0 } ? named : null);
        // The crosshair frames the mark in its middle.
        Set(ref framed, mark?.Size * 0.7f ?? 0);
        Set(ref framesHero, mark?.Type == MapIconType.PlayerIcon);
        // Names would hop aside all the way while the map scrolls.
        Set(ref isCrossAtRest, showsCross && Chart.Camera.ScrollInput == Vector2.Zero);
        for (int i = 0; i < Covers.Length; i++) Set(ref covered[i], Covers[i].IsRunning ? RoomOf(Covers[i]) : default);
    }

    /// <summary>PERF: as a query it would be most of what is compiled in the frame in which the map opens for the first time.</summary>
    private static Vector2[] ListShifts()
    {
        const int across = 10, up = 9;
        var shifts = new List<Vector2>();
        for (int x = -across; x <= across; x++)
            for (int y = -up; y <= up; y++) shifts.Add(new(x * 14, y * 12));
        shifts.Sort(static (one, other) => one.LengthSquared() != other.LengthSquared() ? one.LengthSquared().CompareTo(other.LengthSquared())
            : one.X != other.X ? one.X.CompareTo(other.X) : one.Y.CompareTo(other.Y));
        return [.. shifts];
    }

    /// <summary>Middle and half the size of a part of the screen, as the map is painted, which is never mirrored.</summary>
    private (Vector2 Middle, Vector2 Reach) RoomOf(Rectangle part)
    {
        var area = Sewing.AreaOf(this);
        var middle = area.FromCanvas(part.Middle);
        return (new(area.Canvas is { IsMirrored: true } ? area.Width - middle.X : middle.X, area.Height - middle.Y), part.Extent / 2);
    }

    /// <summary>Distance from the middle of the crosshair to its strokes.</summary>
    private float SpreadOfCross(Vector2 size) => framesHero ? HeroRim + 8 : Math.Max(12, framed * size.Y / 2 / Chart.Camera.MapRange);

    private void PaintNames(IPaper paper, Vector2 size)
    {
        written.Clear();
        told.Clear();
        foreach (var mark in Chart.Marks)
        {
            if (!mark.IsActive || Array.IndexOf(mark.SpritePack.SortButtonTypes, Named!.Value) < 0 || !(NamesStations || IsFirstOfName(mark, size))) continue;
            float width = World.Interface.Letters.Width(mark.Name, Letters.Speech);
            var wanted = PointOf(mark.Place, size) + new Vector2(0, 40);
            // Whoever looks for a place comes nearer, or points at it, but no station may lack its name.
            if ((FreeSpot(wanted, width, size) ?? (NamesStations ? wanted : null)) is not { } spot) continue;
            written.Add((spot, width));
            told.Add(mark.Name);
            Chart.NameRooms[mark] = (new Vector2(written[^1].Middle.X, size.Y - written[^1].Middle.Y) / size, new Vector2(width / 2 + 8, HalfPlate) / size);
            var colour = mark == pointedAt ? Palette.Amber : Palette.Cloth;
            paper.TextOnDark(mark.Name, Letters.Speech, written[^1].Middle, colour, World.Interface.Letters, TextAlign.Centre);
        }
    }

    /// <summary>Whether a mark is in the picture, and none of its name has been told there yet.</summary>
    private bool IsFirstOfName(MapMark mark, Vector2 size)
    {
        var (at, half) = (PointOf(mark.Place, size), size / 2);
        if (mark.Name.Length == 0 || MathF.Abs(at.X - half.X) > half.X || MathF.Abs(at.Y - half.Y) > half.Y) return false;
        foreach (var (middle, reach) in covered)
            if (MathF.Abs(at.X - middle.X) < reach.X && MathF.Abs(at.Y - middle.Y) < reach.Y) return false;
        return !told.Contains(mark.Name);
    }

    /// <summary>The nearest position to a point at which a name overlaps neither a marker nor another name; null if there is none close to it.</summary>
    private Vector2? FreeSpot(Vector2 wanted, float width, Vector2 size)
    {
        foreach (var shift in shifts)
            if (IsFree(wanted + shift, width, size)) return wanted + shift;
        return null;
    }

    private bool IsFree(Vector2 spot, float width, Vector2 size)
    {
        const float gapBetween = 12;
        float halfLine = Named == null ? 13 : HalfPlate;
        var half = new Vector2(width / 2, halfLine);
        foreach (var (middle, reach) in covered)
            if (IsBelow(middle, reach)) return false;
        if (isCrossAtRest && IsBelow(PointOf(Chart.Camera.Cross, size), new(SpreadOfCross(size) + CrossArm))) return false;
        float scale = size.Y / 2 / Chart.Camera.MapRange;
        foreach (var mark in Chart.Marks)
        {
            if (!mark.IsActive) continue;
            var (from, to) = MapIcon.RoomOf(mark);
            if (IsBelow(PointOf(mark.Place, size) + (from + to) / 2 * mark.Size * scale, (to - from) / 2 * mark.Size * scale)) return false;
        }
        foreach (var other in written)
            if (MathF.Abs(other.Middle.X - spot.X) < (other.Width + width) / 2 + gapBetween && MathF.Abs(other.Middle.Y - spot.Y) < 2 * halfLine)
                return false;
        return true;

        bool IsBelow(Vector2 middle, Vector2 reach)
        {
            var gap = Vector2.Abs(middle - spot) - half;
            return gap.X < reach.X && gap.Y < reach.Y;
        }
    }

    /// <summary>Paints the hero's marker on a disc, above all others and never smaller, so that the player finds himself where the whole city is shown.</summary>
    private void PaintHero(IPaper paper, MapMark hero, Vector2 at)
    {
        const float disc = 31, icon = 50;
        Span<Vector2> circle = stackalloc Vector2[32];
        for (int i = 0; i < circle.Length; i++) circle[i] = new(float.CosPi(2f * i / circle.Length), float.SinPi(2f * i / circle.Length));
        foreach (var (radius, colour) in (ReadOnlySpan<(float, Colour)>)[(HeroRim, Palette.Amber), (disc, Palette.Ink)])
        {
            paper.Enter(Matrix3x2.CreateScale(radius) * Matrix3x2.CreateTranslation(at));
            paper.Fill(circle, colour);
            paper.Leave();
        }
        MapIcon.Paint(paper, hero, at, icon, Chart.Camera.Yaw, Vector2.Zero);
    }

    private void PaintName(IPaper paper, string name, Vector2 middle)
    {
        var plate = new Vector2(World.Interface.Letters.Width(name, Letters.Body) + 32, 44);
        paper.Plate(middle - plate / 2, plate, Palette.Ink);
        paper.Text(name, Letters.Body, middle, Palette.Cloth, TextAlign.Centre);
    }
}
