/*
 * Paints one statistic as icon, title and figure, with a line below. GameStatisticsView sets Title
 * and Figure at each refresh, while Info stays the same.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Statistics;

/// <summary>A row of the statistics screen.</summary>
public sealed class GameStatisticsRow(StatisticsData info) : Visual
{
    private const float Icon = 34, TextStart = 90, FigureRoom = 360;

    public StatisticsData Info { get; } = info;
    public string Title { get; set => Set(ref field, value); } = "";
    public string Figure { get; set => Set(ref field, value); } = "";

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = size.Y / 2;
        if (Info.Icon != "") paper.Icon(Info.Icon, new(32 + Icon / 2, middle), Icon, Palette.ClothQuiet);
        // The title gets what the figure leaves: on a row 1000 wide, 1000 - 90 - 360 - 24 = 526.
        Write(paper, Title, Letters.Body, new(TextStart, middle), Palette.Ink, room: size.X - TextStart - FigureRoom - 24);
        Write(paper, Figure, Letters.Label, new(size.X - 32, middle), Palette.Ink, TextAlign.End, FigureRoom);
        paper.Line(new(32, size.Y), new(size.X - 32, size.Y), Palette.ClothFolded, 2);
    }
}
