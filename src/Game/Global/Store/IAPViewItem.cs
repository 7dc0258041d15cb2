/*
 * Draws one tile, for a product or an advert, from the Face assigned to Shown. The owner creates
 * it with AddTo, which also puts the button for clicks on the same object. Paint then works from
 * that face alone, apart from the button's state, which colours the foot. A face without rows gets
 * a heap of icons and an amount; one with rows gets a smaller picture above a list. Until a face
 * is set, nothing is drawn.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Store;

/// <summary>The tile of a product: name, picture, amount or contents, and price.</summary>
public sealed class IAPViewItem : Visual
{
    public const float Width = 336, Height = 364;

    /// <summary>
    /// Pad is the inner margin, Foot the height of the bar with the price.
    /// </summary>
    private const float Pad = 20, Foot = 56;

    /// <summary>
    /// All that a tile shows, as finished texts and icon names. An empty Mark, CurrencyIcon or
    /// PriceIcon leaves that part out.
    /// </summary>
    public sealed record Face(string Name, string Icon, Colour Colour, string Price)
    {
        /// <summary>Number of icons in the heap.</summary>
        public int Heap { get; init; } = 1;

        public string Amount { get; init; } = "";

        /// <summary>Icon of the currency, where the picture shows something else.</summary>
        public string CurrencyIcon { get; init; } = "";
        public IReadOnlyList<InfoForPackItemRow> Rows { get; init; } = [];

        /// <summary>Text on a small flag, such as "best price".</summary>
        public string Mark { get; init; } = "";

        /// <summary>Small text above the price.</summary>
        public string Note { get; init; } = "";

        public string PriceIcon { get; init; } = "";
    }

    public readonly record struct InfoForPackItemRow(string SmallIcon, string ItemName, string Count);

    private Face? face;

    public Face? Shown { get => face; set => Set(ref face, value); }

    /// <summary>
    /// Looked up at first use and then kept.
    /// </summary>
    public PushButton Button => field ??= Object.Get<PushButton>();

    public static IAPViewItem AddTo(SceneObject parent, string name, Action click)
    {
        var tile = parent.AddArea(name).Object;
        tile.AddPushButton(click);
        return tile.Add(new IAPViewItem());
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (face == null) return;
        float middle = size.X / 2, room = size.X - 2 * Pad;
        paper.Plate(Vector2.Zero, size, Palette.Ink, Metrics.SheetCut);
        Write(paper, face.Name, Letters.Lead, new(middle, 38), Palette.Cloth, TextAlign.Centre, room);
        if (face.Rows.Count == 0) PaintHeap(paper, middle, face);
        else PaintRows(paper, size, face);
        Write(paper, face.Note, Letters.Note, new(middle, size.Y - Foot - Pad - 24), Palette.InkQuiet, TextAlign.Centre, room);
        if (face.Mark != "")
        {
            // Starts 6 left of the tile, so the flag sticks out over its edge.
            paper.Flag(new(-6, 58), new(190, 32), Palette.Teal);
            Write(paper, face.Mark, Letters.Note, new(6, 74), Palette.Ink, room: 160);
        }
        PaintFoot(paper, new(Pad, size.Y - Foot - Pad), new(room, Foot), face);
    }

    private static void PaintHeap(IPaper paper, float middle, Face face)
    {
        const float step = 44;
        // Centres the heap and sets its icons alternately 8 higher and lower. Three icons lie at
        // -44, 0 and 44 from the middle, at heights 140, 156 and 140; a single icon stays at 148.
        for (int i = 0; i < face.Heap; i++)
            paper.Icon(face.Icon, new(middle + (i - (face.Heap - 1) / 2f) * step, 148 + (face.Heap > 1 ? i % 2 * 16 - 8 : 0)), 84, face.Colour, Metrics.Hem);
        bool hasCurrency = face.CurrencyIcon != "";
        if (hasCurrency) paper.Icon(face.CurrencyIcon, new(middle - 26, 226), 40, face.Colour);
        // Beside a currency icon the amount starts just right of the middle; alone it is centred.
        paper.Text(face.Amount, Letters.Heading, new(middle + (hasCurrency ? 4 : 0), 226), Palette.Cloth, hasCurrency ? TextAlign.Start : TextAlign.Centre);
    }

    private void PaintRows(IPaper paper, Vector2 size, Face face)
    {
        // The picture gets the room that the rows leave.
        const float top = 62, bottom = 250, step = 30;
        // The rows end at 250 and grow upwards. Three rows start at 250 - 90 = 160, which leaves a
        // picture of 160 - 62 - 8 = 90; with fewer rows it stops growing at 96.
        float firstRow = bottom - face.Rows.Count * step;
        paper.Icon(face.Icon, new(size.X / 2, (top + firstRow) / 2), Math.Min(firstRow - top - 8, 96), face.Colour);
        for (int i = 0; i < face.Rows.Count; i++)
        {
            var (icon, name, count) = face.Rows[i];
            // Half a step leads to the middle of the row: 175 for the first of three.
            float y = firstRow + (i + 0.5f) * step;
            paper.Icon(icon, new(Pad + 15, y), 26, Palette.Cloth);
            // The width taken off covers the icon on the left and the count on the right. In a
            // tile 336 wide the name may run from 60 to 248, and the count ends at 316.
            Write(paper, name, Letters.Note, new(Pad + 40, y), Palette.Cloth, room: size.X - 2 * Pad - 108);
            paper.Text(count, Letters.Small, new(size.X - Pad, y), Palette.Teal, TextAlign.End);
        }
    }

    private void PaintFoot(IPaper paper, Vector2 at, Vector2 size, Face face)
    {
        // With the focus the bar becomes a flag, which reaches further right by Pad times
        // Unfurled.
        if (Button.IsFocused) paper.Flag(at, size + new Vector2(Pad * Button.Unfurled, 0), Palette.Amber);
        else paper.Plate(at, size, Palette.InkRaised);
        // Focus is tested first, so a focused button has dark letters on amber even when it cannot
        // be used.
        var letters = Button.IsFocused ? Palette.Ink : Button.IsUsable ? Palette.Cloth : Palette.InkQuiet;
        float indent = face.PriceIcon == "" ? 0 : 44;
        if (indent > 0) paper.Icon(face.PriceIcon, at + new Vector2(32, size.Y / 2), 30, letters);
        // Centres the price in the room right of its icon. A bar 296 wide puts it at (296 + 44) /
        // 2 = 170 with an icon and at 148 without.
        Write(paper, face.Price, Letters.Label, at + new Vector2((size.X + indent) / 2, size.Y / 2), letters, TextAlign.Centre, size.X - indent - 2 * Pad);
    }
}
