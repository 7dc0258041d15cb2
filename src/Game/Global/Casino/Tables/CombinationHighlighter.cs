/*
 * Holds the content of a pay table's row and paints it, with a pulse while the row is the winning
 * one. GambleView fills the rows through Show when the stake changes and lights one through
 * HighlightWinCombination; OnFrame then advances the pulse.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Casino.Dices;
using Halyard.Game.Global.Casino.Slots;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The text of a pay table's row: words, or the symbols of a pattern.</summary>
/// <param name="Prize">0 for a line that only shows a rank.</param>
public readonly record struct PayLine(string Title, int Prize)
{
    public Slot[] Symbols { get; init; } = [];

    /// <summary>An example hand of dice.</summary>
    public int[] Dice { get; init; } = [];
}

/// <summary>A row of the pay table. It pulses while it is the one that was won.</summary>
public sealed class CombinationHighlighter : Visual
{
    public static readonly Template Template = new("Line", thing =>
    {
        thing.Add(new Rectangle());
        thing.Add(new CombinationHighlighter());
    });

    private const float Pad = 20;

    /// <summary>
    /// Built with the constructor, because a default PayLine would have null arrays and Paint reads
    /// their lengths.
    /// </summary>
    private PayLine line = new("", 0);
    private string prizeText = "";
    private bool isLit;
    private float time;

    public void Show(PayLine payLine, float height)
    {
        Sewing.AreaOf(this).Size = new(0, height);
        (line, prizeText) = (payLine, payLine.Prize > 0 ? payLine.Prize.ToString() : "");
        Repaint();
    }

    public void HighlightWinCombination(bool isWon)
    {
        Set(ref isLit, isWon);
        time = 0;
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = size.Y / 2, end = size.X - Pad;
        var ink = isLit ? Palette.Ink : Palette.Cloth;
        // The blend starts at 0, reaches 0.6 after half a second and returns to 0 after a full
        // one.
        paper.Plate(Vector2.Zero, size, isLit ? Palette.Amber.Toward(Palette.Cloth, 0.3f - 0.3f * MathF.Cos(time * MathF.Tau)) : Palette.InkRaised.Faded(0.6f));
        // The row is filled from the right: the prize, then the dice, each moving the end
        // leftwards, and the title gets the room that is left.
        if (prizeText != "") end -= Write(paper, prizeText, Letters.Label, new(end, middle), ink, TextAlign.End) + 12;

        // Leaves 7 above and below. A row 96 high has pieces of 82, starting at 7, 95 and 183.
        float piece = size.Y - 14;
        for (int i = 0; i < line.Symbols.Length; i++)
        {
            var corner = new Vector2(7 + i * (piece + 6), middle - piece / 2);
            paper.Plate(corner, new(piece), Palette.Cloth, 6);
            paper.Symbol(line.Symbols[i], corner + new Vector2(piece / 2), piece * 0.76f);
        }

        for (int i = line.Dice.Length - 1; i >= 0; i--, end -= 38) paper.Die(line.Dice[i], new(end - 14, middle), 34);
        Write(paper, line.Title, Letters.Lead, new(Pad, middle), ink, room: end - Pad);
    }

    protected override void OnFrame()
    {
        // The cosine repeats after 1, so wrapping the time there causes no jump.
        if (isLit) Set(ref time, (time + Clock.UnscaledDelta) % 1);
    }
}
