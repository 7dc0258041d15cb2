/*
 * Lays out and paints one hand of blackjack. Show places the card slots, deals the cards that are
 * new and starts a short wait. OnFrame lets the painted total follow once the wait is over, so the
 * number doesn't give away a card that is still face down. Paint draws the empty places and the
 * plate with the total.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>One side of the blackjack table: whose it is, his cards and their total.</summary>
public sealed class BlackJackSeat : Visual
{
    /// <summary>Number of cards that lie side by side; more overlap.</summary>
    private const int CardsOnTable = 5;
    private const float Start = 236, Step = 196;

    /// <summary>Seconds until a dealt card shows its face, and the total may include it.</summary>
    private const float TotalDelay = 0.42f;

    private static readonly Vector2 CardSize = new(180, 252);

    private static readonly Template CardTemplate = new("Card", thing =>
    {
        thing.Add(new Rectangle());
        thing.Add(new InteractableCard());
    });

    private Rows<InteractableCard> slots = null!;
    /// <summary>
    /// The sum of the latest hand, and the one now painted; they differ only while a new card is on
    /// its way.
    /// </summary>
    private int total, shownTotal;
    private float wait;

    public static BlackJackSeat AddTo(SceneObject felt, string nameKey, float top)
    {
        var place = felt.AddArea("Seat").FillAcross(top, CardSize.Y).Object;
        Sewing.AreaOf(place.AddLabel("Name", nameKey, Letters.Label, Palette.InkQuiet, align: TextAlign.Centre)).Place(Spot.Left, 16, -64, Start - 32, 44);
        var seat = place.Add(new BlackJackSeat());
        seat.slots = new(place, CardTemplate);
        return seat;
    }

    /// <summary>Shows a hand, dealing the new cards.</summary>
    public void Show(IReadOnlyList<Card> cards, int sum)
    {
        // Read before slots.Show changes the rows: cards below this index already lie there and
        // are only moved, later ones are dealt.
        int lying = slots.Count;
        // Up to five cards keep the full step. Six get 196 * 4 / 5 = 156.8, so the last card still
        // ends where the fifth place is. The inner Max avoids dividing by zero for a single card.
        float step = Step * Math.Min(1, (CardsOnTable - 1f) / Math.Max(1, cards.Count - 1));
        slots.Show(cards, (slot, card, i) =>
        {
            Sewing.AreaOf(slot).Place(Spot.Left, Start + i * step, 0, CardSize.X, CardSize.Y);
            if (i < lying) return;
            // Taking off i * step cancels the slot's own offset, so the cards all start from one
            // point on the felt.
            slot.Deal(card, new(860 - i * step, -120));
            slot.SetBacksideActive(false);
        });
        (total, wait) = (sum, TotalDelay);
        // An empty hand drops its total at once instead of after the wait.
        if (cards.Count == 0) Set(ref shownTotal, 0);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        for (int i = 0; i < CardsOnTable; i++) paper.Plate(new(Start + i * Step, 0), CardSize, Palette.Ink.Faded(0.35f));
        // Zero stands for an empty hand and gets no plate.
        if (shownTotal == 0) return;
        var ground = shownTotal > BlackJackHand.BlackJackTotal ? Palette.Red : shownTotal == BlackJackHand.BlackJackTotal ? Palette.Teal : Palette.Ink;
        paper.Plate(new(Start / 2 - 66, size.Y / 2 - 28), new(132, 104), ground);
        paper.Text(shownTotal.ToString(), Letters.Title, new(Start / 2, size.Y / 2 + 24), Palette.On(ground), TextAlign.Centre);
    }

    protected override void OnFrame()
    {
        wait -= Clock.UnscaledDelta;
        if (wait <= 0) Set(ref shownTotal, total);
    }
}
