using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws the entries of a list on a column of ink.</summary>
public static class ListEntries
{
    private const float NameSize = 24;

    /// <summary>Draws an entry's background by its state (plain, selected, in focus) and returns the text colour.</summary>
    /// <returns>The colour for what is written on it.</returns>
    public static Colour ListEntry(this IPaper paper, Vector2 size, Control control, bool isSelected)
    {
        if (control.IsFocused) paper.Flag(Vector2.Zero, size + new Vector2(30 * Moves.Arrive(control.Unfurled), 0), Palette.Amber, 0.25f);
        else paper.Plate(Vector2.Zero, size, isSelected ? Palette.Cloth : Palette.InkRaised);
        return control.IsFocused || isSelected ? Palette.Ink : Palette.Cloth;
    }

    /// <summary>Draws a name on one line or on two. All names of a list have one size, which leaves room for both lines.</summary>
    public static void EntryName(this IPaper paper, string name, Vector2 at, float room, Colour colour, InterfaceSpace space)
    {
        var style = Letters.Lead with { Size = NameSize };
        List<string> lines = [name];
        if (space.Letters.Width(name, style) > room)
        {
            LineBreaker.BreakEvenly(name, room, style, space.Letters, lines);
            if (lines.Count > 2) lines = [lines[0], string.Join(' ', lines[1..])];
        }
        for (int i = 0; i < lines.Count; i++)
        {
            var (line, fitted) = (lines[i], style);
            if (LineFitter.Fit(ref line, ref fitted, room, space.Letters)) space.ReportCut(name);
            paper.Text(line, fitted, at + new Vector2(0, (i - (lines.Count - 1) / 2f) * 25 + 2), colour);
        }
    }

    /// <summary>Adds a scrolling column with arrows while there is more. Flags may extend beyond its side.</summary>
    public static ScrollView AddScrollingList(this SceneObject column, string name, Edges place, float? marksAt = null, Colour? marks = null)
    {
        var window = column.AddArea(name).Fill(place.Left, place.Top, place.Right, place.Bottom).Object;
        window.Add(new ClipArea { Beyond = new(0, 0, 60, 0) });
        var view = window.Add(new ScrollView { Content = window.AddColumn("List").FillAcross(0, 0).Fit(width: false).Hoisted(), RevealMargin = 0 });
        ScrollMarks.AddTo(column, view, place, marks ?? Palette.InkQuiet, marksAt);
        return view;
    }
}
