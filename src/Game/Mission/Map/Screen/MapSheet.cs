using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Map.Drawing;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Map.Screen;

/// <summary>The map that fills the map screen, with the names of quarters. Keys and gamepads choose with a cross in its middle.</summary>
public sealed class MapSheet : MapCanvas
{
    /// <summary>Quarters are named from this range on; nearer, their names would stand on single houses.</summary>
    private const float NamesFromRange = 420;

    private MapMark? pointedAt;
    private bool showsCross;

    public required MapPad Pad { get; init; }

    protected override void PaintMap(IPaper paper, Vector2 size)
    {
        PaintGround(paper, size);
        if (Chart.Picture is { } picture && Chart.Camera.MapRange >= NamesFromRange)
        {
            var style = Chart.Camera.ZoomShare > 0.4f ? Letters.Note : Letters.Lead;
            foreach (var (name, place) in picture.Names) paper.Text(name, style, PointOf(place, size), Palette.Cloth, TextAlign.Centre, Metrics.Hem);
        }
        PaintMarks(paper, size, atRim: false);
        if (pointedAt != null) PaintName(paper, pointedAt.Name, PointOf(pointedAt.Place, size) + new Vector2(0, 52));
        if (showsCross) Crosshair.PaintStrokes(paper, size / 2, spread: 12);
    }

    protected override void OnLateFrame()
    {
        Set(ref showsCross, Pad.UsesCross && Pad.IsFocused);
        var mark = Pad.IsFocused ? Chart.MarkAt(Chart.Camera.FromViewport(Pad.Cursor), onlyClickable: false) : null;
        Set(ref pointedAt, mark is { Name.Length: > 0 } ? mark : null);
    }

    private void PaintName(IPaper paper, string name, Vector2 middle)
    {
        var plate = new Vector2(World.Interface.Letters.Width(name, Letters.Body) + 32, 44);
        paper.Plate(middle - plate / 2, plate, Palette.Ink);
        paper.Text(name, Letters.Body, middle, Palette.Cloth, TextAlign.Centre);
    }
}
