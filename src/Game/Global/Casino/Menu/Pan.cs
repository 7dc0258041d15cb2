/*
 * Makes and paints one game's tile for the carousel. AddTo puts a button, its localized caption, a
 * click sound and the painter on one object, and returns the button so that the carousel can place
 * and focus it. Paint reads that button's state to choose the look, then draws the pieces that
 * belong to the game's type.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Casino.Cards;
using Halyard.Game.Global.Casino.Dices;
using Halyard.Game.Global.Casino.Slots;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound.Controls;

namespace Halyard.Game.Global.Casino.Menu;

/// <summary>The tile of one game: a banner with a still life of its pieces.</summary>
public sealed class Pan(GambleType type, PushButton panButton) : Visual
{
    public static readonly Vector2 Size = new(340, 500);

    /// <summary>
    /// Decoration for the painted wheel only: ten fields that alternate between two pictures.
    /// </summary>
    private static readonly WheelItemData[] Prizes = [.. Enumerable.Range(0, 10).Select(i => new WheelItemData(i % 2 == 0 ? "wares/tallies" : "wares/sea_glass", 1))];

    public static PushButton AddTo(SceneObject row, GambleType type, Action click)
    {
        var tile = row.AddArea(type.ToString()).Object;
        var button = tile.Add(new PushButton { Caption = type.TitleKey() });
        button.Click += click;
        tile.Add(new LocalizedText());
        tile.Add(new ButtonClickSound());
        tile.Add(new Pan(type, button));
        return button;
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        bool flies = panButton.State is ControlState.Focused or ControlState.Pressed;
        // Only the banner's length follows the unfurling, by a factor of 14. The pieces and the
        // caption are placed from the unchanged size and stay still.
        paper.Banner(Vector2.Zero, size + new Vector2(0, flies ? 14 * Moves.Arrive(panButton.Unfurled) : 0), flies ? Palette.Amber : Palette.InkRaised);
        paper.Plate(new(18), new(size.X - 36, 330), Palette.Ink);
        Write(paper, panButton.Caption, Letters.Label, new(size.X / 2, 404), flies ? Palette.Ink : Palette.Cloth, TextAlign.Centre, size.X - 20);

        // The centre of the dark plate: it starts at 18 and is 330 high, so its middle is at 18 +
        // 165 = 183.
        var middle = new Vector2(size.X / 2, 183);
        switch (type)
        {
            case GambleType.Poker:
                // Multiplying by 3 modulo 4 gives the suits 0, 3, 2, 1, so each card has another
                // one. The places run from -1.5 to 1.5, which centres the fan.
                for (int i = 0; i < 4; i++) PaintCard(paper, new((Suits)(i * 3 % 4), 11 + i), middle, i - 1.5f);
                break;
            case GambleType.BlackJack:
                PaintCard(paper, new(Suits.Hearts, 13), middle, -0.8f);
                PaintCard(paper, new(Suits.Spades, 14), middle, 0.8f);
                break;
            case GambleType.DicesPoker:
                paper.Die(6, middle + new Vector2(-64, 56), 108, -0.2f);
                paper.Die(3, middle + new Vector2(68, 66), 108, 0.14f);
                // Painted last, so this die lies over the other two where they overlap.
                paper.Die(5, middle + new Vector2(6, -68), 108, 0.4f);
                break;
            case GambleType.SlotMachine:
                paper.Plate(middle - new Vector2(140, 86), new(280, 172), Palette.Red);
                // From left to right: cherry, seven, lemon. Reels 80 wide at steps of 88 leave
                // gaps of 8.
                for (int i = -1; i <= 1; i++)
                {
                    paper.Plate(middle + new Vector2(i * 88 - 40, -72), new(80, 144), Palette.Cloth, 6);
                    paper.Symbol(i == 0 ? Slot.Seven : i < 0 ? Slot.Cherry : Slot.Lemon, middle + new Vector2(i * 88, 0), 66);
                }

                break;
            // The wheel of fortune is the one type left. A type added to the enum without a case
            // of its own would get this wheel too.
            default:
                paper.Wheel(Prizes, middle + new Vector2(0, 8), radius: 136, angle: 18, won: -1);
                break;
        }
    }

    private static void PaintCard(IPaper paper, Card card, Vector2 middle, float place)
    {
        // The card is first centred on the origin, so that it shrinks and turns about its own
        // middle, and is moved last. The square lowers the outer cards into an arc: place 1.5
        // shifts a card by 63 sideways and 13.5 down, place 0.5 by 21 and 1.5.
        paper.Enter(Matrix3x2.CreateTranslation(-CardPainting.Size / 2) * Matrix3x2.CreateScale(0.68f) * Matrix3x2.CreateRotation(place * 0.17f)
            * Matrix3x2.CreateTranslation(middle + new Vector2(place * 42, place * place * 6)));
        paper.CardFace(card);
        paper.Leave();
    }
}
