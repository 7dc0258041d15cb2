/*
 * Draws cards at a fixed size from the origin, so a caller sets place, scale and rotation with
 * paper.Enter first, as InteractableCard does. A face gets its index in two opposite corners and
 * then a middle chosen by rank: one large suit for the ace, a banner for court cards, and pips
 * from a table for the rest. The back is a pattern around an anchor.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>Draws the faces and the back of cards, at one size from the origin.</summary>
public static class CardPainting
{
    public static readonly Vector2 Size = new(200, 280);

    /// <summary>
    /// Read at Rank - 2, so the 2 is at 0 and the ace, rank 14, at 12.
    /// </summary>
    private static readonly string[] Indices = ["2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A"];
    /// <summary>
    /// Suit icons follow the numbers of Suits, court icons the ranks from the jack up; reordering
    /// either side would swap pictures.
    /// </summary>
    private static readonly string[] SuitIcons = ["health", "lozenge", "club", "spade"], CourtIcons = ["anchor", "flower", "crown"];

    /// <summary>Heights of the pips, from -1 to 1, in the two outer columns and in the middle one, for the ranks from 2.</summary>
    private static readonly (float[] Sides, float[] Middle)[] Pips =
    [
        ([], [-1, 1]), ([], [-1, 0, 1]), ([-1, 1], []), ([-1, 1], [0]), ([-1, 0, 1], []), ([-1, 0, 1], [-0.5f]), ([-1, 0, 1], [-0.5f, 0.5f]),
        ([-1, -0.33f, 0.33f, 1], [0]), ([-1, -0.33f, 0.33f, 1], [-0.67f, 0.67f]),
    ];

    public static void CardFace(this IPaper paper, Card card)
    {
        var ink = card.Suit is Suits.Hearts or Suits.Diamonds ? Palette.RedDeep : Palette.Ink;
        string suit = SuitIcons[(int)card.Suit];
        var middle = Size / 2;
        paper.Plate(Vector2.Zero, Size, Palette.Cloth, 12, hem: 2);
        PaintIndex();
        // Half a turn about the middle takes the index from (28, 32) to (172, 248), upside down.
        paper.Enter(Matrix3x2.CreateRotation(MathF.PI, middle));
        PaintIndex();
        paper.Leave();

        if (card.Rank == Card.Ace) paper.Icon(suit, middle, 104, ink);
        else if (card.Rank >= Card.Jack)
        {
            paper.Banner(middle - new Vector2(48, 92), new(96, 184), ink, tail: 20);
            paper.Icon(CourtIcons[card.Rank - Card.Jack], middle - new Vector2(0, 40), 68, Palette.Amber);
            paper.Icon(suit, middle + new Vector2(0, 32), 44, Palette.Cloth);
        }
        else
        {
            // Side heights are drawn in both columns. A 7 reads Pips[5]: three heights twice and
            // one in the middle make seven pips, the middle one 40 above the centre.
            var (sides, centre) = Pips[card.Rank - 2];
            float pip = card.Rank > 6 ? 33 : 42;
            foreach (float y in centre) paper.Icon(suit, middle + new Vector2(0, y * 80), pip, ink);
            foreach (float y in sides)
            {
                paper.Icon(suit, middle + new Vector2(-29, y * 80), pip, ink);
                paper.Icon(suit, middle + new Vector2(29, y * 80), pip, ink);
            }
        }

        void PaintIndex()
        {
            paper.Text(Indices[card.Rank - 2], Letters.Figure, new(28, 32), ink, TextAlign.Centre);
            paper.Icon(suit, new(28, 70), 26, ink);
        }
    }

    public static void CardBack(this IPaper paper)
    {
        paper.Plate(Vector2.Zero, Size, Palette.Cloth, 12, hem: 2);
        paper.Plate(new(12), Size - new Vector2(24), Palette.Blue, 8);
        // The two inner columns of rows 2 and 3 stay empty. That gap is centred on (100, 140), the
        // middle of the card, where the anchor goes.
        for (int row = 0; row < 6; row++)
            for (int column = 0; column < 4; column++)
                if (row is not (2 or 3) || column is 0 or 3) paper.Icon("lozenge", new(40 + column * 40, 40 + row * 40), 26, Palette.InkRaised);
        paper.Icon("anchor", Size / 2, 72, Palette.Cloth);
    }
}
